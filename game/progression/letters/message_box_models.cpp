// What the screens of letters show, and what their buttons do.
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/progression/letters/message_box_controller.h"

namespace Korvastel::KX::MessageBox {

using Forms::Binding::ItemModelIChangeable;

class MessageBoxControllerModel : public ItemModelIChangeable {
public:
    MessageBoxController* controller() const { return GetItem<MessageBoxController>(); }
    int32_t messageAmount() const { return controller() ? controller()->messageAmount() : 0; }
    bool hasMessages() const { return messageAmount() > 0; }
    void ClaimMessage(MessageBoxItem* item) {
        if (controller() && item) controller()->ClaimMessage(*item);
    }
    void OpenMessageList() {
        if (controller()) controller()->OpenMessageListForm();
    }
};
KORVASTEL_TYPE(MessageBoxControllerModel, "Korvastel.KX") {
    type.Property("controller", &MessageBoxControllerModel::controller);
    type.Property("messageAmount", &MessageBoxControllerModel::messageAmount);
    type.Property("hasMessages", &MessageBoxControllerModel::hasMessages);
    type.Method("ClaimMessage", &MessageBoxControllerModel::ClaimMessage);
    type.Method("OpenMessageList", &MessageBoxControllerModel::OpenMessageList);
}

class MessageBoxRequestModel : public ItemModelIChangeable, public virtual Subscriptions::ISubscriber<MessageBoxRequest> {
public:
    MessageBoxRequest* requet() const { return GetItem<MessageBoxRequest>(); }
    bool success() const { return requet() && requet()->success(); }
    std::vector<std::shared_ptr<MessageBoxItem>> messages() const {
        return requet() ? requet()->messages() : std::vector<std::shared_ptr<MessageBoxItem>>();
    }
    bool done() const { return requet() && requet()->done(); }
    float progress() const { return requet() ? requet()->progress() : 0; }
    using ItemModelIChangeable::Subscribe;
    using ItemModelIChangeable::Unsubscribe;
    void Subscribe(MessageBoxRequest* request) override { request->completed().Add({this, &MessageBoxRequestModel::OnItemChanged}); }
    void Unsubscribe(MessageBoxRequest* request) override { request->completed().Remove({this, &MessageBoxRequestModel::OnItemChanged}); }
protected:
    void InitializeSubscribers(Subscribers& subscribers) override {
        ItemModelIChangeable::InitializeSubscribers(subscribers);
        subscribers.push_back(Make<Subscriptions::SubscriberProxy<MessageBoxRequest>>(*this));
    }
};
KORVASTEL_TYPE(MessageBoxRequestModel, "Korvastel.KX") {
    type.Property("requet", &MessageBoxRequestModel::requet);
    type.Property("success", &MessageBoxRequestModel::success);
    type.Property("messages", &MessageBoxRequestModel::messages);
    type.Property("done", &MessageBoxRequestModel::done);
    type.Property("progress", &MessageBoxRequestModel::progress);
}

class MessageBoxItemModel : public Binding::ItemModel {
public:
    MessageBoxItem* messageItem() const { return GetItem<MessageBoxItem>(); }
    std::string id() const { return messageItem() ? messageItem()->id : ""; }
    std::string rewardId() const { return messageItem() ? messageItem()->rewardId : ""; }
    std::string text() const { return messageItem() ? messageItem()->text : ""; }
};
KORVASTEL_TYPE(MessageBoxItemModel, "Korvastel.KX") {
    type.Property("messageItem", &MessageBoxItemModel::messageItem);
    type.Property("id", &MessageBoxItemModel::id);
    type.Property("rewardId", &MessageBoxItemModel::rewardId);
    type.Property("text", &MessageBoxItemModel::text);
}

} // namespace Korvastel::KX::MessageBox
