#pragma once
#include "framework/core/jobs/async_job_chain.h"
#include "game/app/transactions/app_transaction.h"
#include "game/campaign/battle_start/session_modifiers.h"

namespace Korvastel::KX::Economy {
class IPrice;
}

// How every battle of the game begins.
namespace Korvastel::KX::Battle::BattleRequestUtils {

std::shared_ptr<Transactions::AppTransaction> CreateBattleStartTransaction(const std::string& contextItem);
// Pays inside the transaction. False when the player can't or won't.
void CheckBattleRequestPrice(Transactions::AppTransaction& transaction, const std::shared_ptr<Economy::IPrice>& price,
                             const Callback<bool>& callback);
// The player as he is now, with a new seed. Rooms are left to the caller.
std::shared_ptr<BattleStartParams> CreateDefaultStartParams();
// New ones each time, to be applied in this order.
std::vector<std::shared_ptr<IBattleStartParamsModifier>> CreateStandardModifiers();
// Runs the steps of a start, and says in the log which of them failed. False at once while another battle starts or is fought: who
// touches twice pays once.
void RunStartChain(const std::shared_ptr<Extended::AsyncJobChain>& chain, const Callback<bool>& callback);
bool CanSetOut(const BattlePlayerParams& player); // says in the log what he lacks
// Calls back with true once the first room has started. With false the player is back in the menu.
void StartBattle(const std::shared_ptr<BattleStartParams>& battleStartParams, const Callback<bool>& callback);

} // namespace Korvastel::KX::Battle::BattleRequestUtils
