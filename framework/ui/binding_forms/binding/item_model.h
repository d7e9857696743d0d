#pragma once
#include "framework/core/components/changeable.h"
#include "framework/core/components/subscriber.h"
#include "framework/ui/binding_forms/binding/data_source.h"

namespace Korvastel::Binding {

class IItemModel : public virtual Interface {
public:
    virtual Value item() const = 0;
    virtual void setItem(const Value& item) = 0;
};

// A source that holds one object: the item that a form or a view shows. Game models expose the item's values as properties.
class ItemModel : public DataSource, public virtual IItemModel {
public:
    Event<> itemChanged;
    Value item() const override { return _item; }
    // Always tells its receivers, also when it is the same item again.
    void setItem(const Value& item) override;
    void SetItem(const Value& item) { setItem(item); }
    void ClearItem() { setItem({}); }
    // None when empty; an item that is no T throws.
    template<class T> T* GetItem() const { return FromValue<T*>(_item); }
    bool sourceEnabled() const override { return !_item.isNone(); }
    void OnTeardown() override { _item = {}; } // it may lie on the same scene object, and would keep that in memory for ever
protected:
    virtual void OnUpdateItem() {}
    virtual void OnClear() {}
private:
    Value _item;
};

} // namespace Korvastel::Binding

namespace Korvastel::Forms::Binding {

// Follows events of the item that it holds, while it is switched on.
class ItemModelSubscriber : public Korvastel::Binding::ItemModel, public virtual Subscriptions::ISubscriber<Object> {
public:
    void Subscribe(Object* item) override;
    void Unsubscribe(Object* item) override;
    void OnSwitchOn() override;
    void OnSwitchOff() override { _subscription.Disable(*this); }
protected:
    void OnUpdateItem() override { _subscription.UpdateSource(item().object(), *this); }
    void OnClear() override { _subscription.ClearSource(*this); }
    using Subscribers = std::vector<std::shared_ptr<Subscriptions::ISubscriber<Object>>>;
    // Adds whoever follows the item; once, before the first subscription.
    virtual void InitializeSubscribers(Subscribers&) {}
private:
    Subscriptions::DynamicSourceSubscription<Object> _subscription;
    Subscribers _subscribers;
    bool _isSubscribersInitialized = false;
};

// Updates its receivers also when its item says that it has changed. Most models of the game are of this kind.
class ItemModelIChangeable : public ItemModelSubscriber, public virtual Subscriptions::ISubscriber<IChangeable> {
public:
    Event<> itemStateChanged;
    using ItemModelSubscriber::Subscribe;
    using ItemModelSubscriber::Unsubscribe;
    void Subscribe(IChangeable* item) override { item->changed().Add({this, &ItemModelIChangeable::OnItemChanged}); }
    void Unsubscribe(IChangeable* item) override { item->changed().Remove({this, &ItemModelIChangeable::OnItemChanged}); }
protected:
    void InitializeSubscribers(Subscribers& subscribers) override;
    virtual void OnItemChanged();
};

} // namespace Korvastel::Forms::Binding
