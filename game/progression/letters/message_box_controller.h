#pragma once
#include "game/progression/letters/message_box_api.h"

namespace Korvastel::KX::MessageBox {

// One look into the box: over when the server has answered, or hasn't.
class MessageBoxRequest : public Jobs::AsyncJob, public virtual IChangeable {
public:
    bool success() const { return _response.success; }
    const std::vector<std::shared_ptr<MessageBoxItem>>& messages() const { return _response.data.messages; }
    const std::shared_ptr<RewardGeneratorBalance>& rewardGeneratorSource() const { return _response.data.rewardGeneratorBalance; }
    bool Contains(const MessageBoxItem& item) const;
    void Remove(const MessageBoxItem& item);
protected:
    bool StartJob() override;
    float GetActiveProgress() const override { return _apiRequest ? _apiRequest->progress() : 0; }
private:
    std::shared_ptr<Jobs::IAsyncJob> _apiRequest;
    DataResponse<MessageListResult> _response;
};

// The letters that wait for the player on the server. Each is given away once: the server decides.
class MessageBoxController : public Object,
                             public virtual IChangeable,
                             public virtual Storage::IStorageObserver,
                             public virtual Rewards::Generator::IRewardGeneratorSource {
public:
    int32_t messageAmount() const { return _messageAmount; }
    void OpenMessageListForm(); // with the argument "request"
    std::shared_ptr<MessageBoxRequest> GetRequest(); // the one under way, or a new one
    // Of the last list that came. One at a time: others are ignored meanwhile.
    void ClaimMessage(MessageBoxItem& item);

    std::shared_ptr<Rewards::Generator::IRewardGeneratorItem> GetRewardGeneratorItem(const std::string& id) override;
    void Clear() override;
    void Reload(const HashPtr& data) override; // from the login
private:
    void HandleList(const MessageBoxRequest& request);
    void Grant(const MessageBoxItem& item, MessageBoxRequest& request);
    int32_t _messageAmount = 0;
    std::shared_ptr<MessageBoxRequest> _loadingRequest, _currentRequest;
    bool _claimInProcess = false;
};

} // namespace Korvastel::KX::MessageBox
