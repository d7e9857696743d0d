// What the screens of letters show, and what their buttons do.
#include "framework/ui/binding_forms/binding/item_model.h"
#include "game/progression/letters/message_box_controller.h"

namespace Korvastel::KX::MessageBox {

using Forms::Binding::ItemModelIChangeable;

class MessageBoxControllerModel : public ItemModelIChangeable {};
KORVASTEL_TYPE(MessageBoxControllerModel, "Korvastel.KX") {
    type.OfItem<MessageBoxController>("controller");
    type.OfItem("messageAmount", &MessageBoxController::messageAmount);
    type.OfItem("hasMessages", [](MessageBoxController& box) { return box.messageAmount() > 0; });
    type.OfItem("ClaimMessage", [](MessageBoxController& box, MessageBoxItem* item) {
        if (item) box.ClaimMessage(*item);
    });
    type.OfItem("OpenMessageList", &MessageBoxController::OpenMessageListForm);
}

class MessageBoxRequestModel : public ItemModelIChangeable, public virtual Subscriptions::ISubscriber<MessageBoxRequest> {
public:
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
    type.OfItem<MessageBoxRequest>("requet"); // screens know it by just these letters
    type.OfItem("success", &MessageBoxRequest::success);
    type.OfItem("messages", &MessageBoxRequest::messages);
    type.OfItem("done", [](MessageBoxRequest& request) { return request.done(); });
    type.OfItem("progress", [](MessageBoxRequest& request) { return request.progress(); });
}

class MessageBoxItemModel : public Binding::ItemModel {};
KORVASTEL_TYPE(MessageBoxItemModel, "Korvastel.KX") {
    type.OfItem<MessageBoxItem>("messageItem");
    type.OfItem("id", &MessageBoxItem::id);
    type.OfItem("rewardId", &MessageBoxItem::rewardId);
    type.OfItem("text", &MessageBoxItem::text);
}

} // namespace Korvastel::KX::MessageBox
