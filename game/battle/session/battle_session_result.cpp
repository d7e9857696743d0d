#include "game/battle/session/battle_session_result.h"
#include "game/basics/tools/dispatch.h"
#include "game/battle/session/battle_session.h"
#include "game/economy/prices/price.h"

namespace Korvastel::KX::Battle::Result {

void BattleSessionResultApplier::ApplyResult(BattleSession& session, const Callback<>& callback) {
    Dispatch<IBattleSessionResultHandler>(session.componentStorage(), "HandleResult",
                                          [&](IBattleSessionResultHandler& handler) { handler.HandleResult(*session.result); });
    callback();
}
std::shared_ptr<Transactions::AppTransaction> BattleSessionResultApplier::CreateResultTransaction(BattleSession& session) {
    return Transactions::AppTransaction::Create("BattleResult", session.startParams().contextItem, true);
}
void BattleSessionResultApplier::SaveResult(BattleSession& session, Transactions::AppTransaction& transaction) {
    Dispatch<IBattleSessionResultTransactionHandler>(
        session.componentStorage(), "HandleResult",
        [&](IBattleSessionResultTransactionHandler& handler) { handler.HandleResult(*session.result, transaction); });
}

void BattleSessionResultApplier::ApplyClaimOption(BattleSession& session, const std::shared_ptr<BattleResultClaimOption>& option,
                                                  const std::shared_ptr<Transactions::AppTransaction>& transaction, Economy::Busy& paying,
                                                  const Callback<bool>& callback) {
    Economy::Pay(option->price, transaction, paying, [session = Ref(&session), option, transaction, callback](bool isPaid) {
        isPaid = isPaid && session;
        if (isPaid) ApplyClaimOptionDirect(*session, *option, *transaction);
        callback(isPaid);
    });
}
void BattleSessionResultApplier::ApplyClaimOptionDirect(BattleSession& session, BattleResultClaimOption& option,
                                                        Transactions::AppTransaction& transaction) {
    Dispatch<IBattleSessionResultClaimOptionHandler>(
        session.componentStorage(), "HandleResultClaim",
        [&](IBattleSessionResultClaimOptionHandler& handler) { handler.HandleResultClaim(*session.result, option, transaction); });
}

KORVASTEL_TYPE(BattleSessionResult, "Korvastel.KX") {
    type.Property("isCompleted", &BattleSessionResult::isCompleted);
    type.Property("isGiveUp", &BattleSessionResult::isGiveUp);
    type.Property("isPlayerDead", &BattleSessionResult::isPlayerDead);
}
KORVASTEL_TYPE(BattleResultClaimOption, "Korvastel.KX") { type.Property("percent", &BattleResultClaimOption::percent); }
KORVASTEL_TYPE(BattleResultTransfer, "Korvastel.KX") { type.Property("result", &BattleResultTransfer::result); }

} // namespace Korvastel::KX::Battle::Result
