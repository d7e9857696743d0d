#pragma once
#include "game/app/server/game_server_utils.h"
#include "game/rewards/generator/reward_generator_balance.h"

namespace Korvastel::KX::MessageBox {

using Rewards::Generator::RewardGeneratorBalance;
using Server::DataResponse;

// A letter from the server.
class MessageBoxItem : public Object {
public:
    std::string id;
    std::string rewardId; // of what lies in it; empty when nothing does
    std::string text;     // shown as it came
};

struct MessageListResult {
    std::vector<std::shared_ptr<MessageBoxItem>> messages;
    std::shared_ptr<RewardGeneratorBalance> rewardGeneratorBalance = Make<RewardGeneratorBalance>(); // what their reward ids stand for
};

class IMessageBoxApi : public virtual Interface {
public:
    virtual std::shared_ptr<IAsyncJob<DataResponse<MessageListResult>>> GetList() = 0;
    // The answer's data tell whether the server gave the message away: it does so once.
    virtual std::shared_ptr<IAsyncJob<DataResponse<bool>>> Claim(const std::string& id) = 0;
};
class ServerMessageBoxApi : public Object, public virtual IMessageBoxApi {
public:
    std::shared_ptr<IAsyncJob<DataResponse<MessageListResult>>> GetList() override;
    std::shared_ptr<IAsyncJob<DataResponse<bool>>> Claim(const std::string& id) override;
};
// Asks a developer in place of the server.
class SimulatorMessageBoxApi : public Object, public virtual IMessageBoxApi {
public:
    std::shared_ptr<IAsyncJob<DataResponse<MessageListResult>>> GetList() override;
    std::shared_ptr<IAsyncJob<DataResponse<bool>>> Claim(const std::string& id) override;
    static MessageListResult CreateListResult(int32_t count);
};

} // namespace Korvastel::KX::MessageBox
