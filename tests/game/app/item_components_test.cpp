#include "game/app/storage/app_serializer_provider.h"
#include "game/app/storage/db_component_registry.h"
#include "tests/framework/ui/binding_forms/inputs.h"
#include "tests/support/content.h"

namespace Korvastel::KX {

using Test::AddItem;

namespace {

class Purse : public Object {};
class DeepPurse : public Purse {};
class Chest : public Object {
public:
    std::vector<std::shared_ptr<Object>> content;
};
// What lies in a chest may be of any class, also another chest.
class ChestSerializer : public Object, public virtual Json::IJsonSerializer<Chest>, public virtual Factory::Json::ISerializerProviderReceiver {
public:
    void HandleProvider(Factory::Json::ISerializerProvider& provider) override { _provider = &provider; }
    void Serialize(const Chest& item, const HashPtr& data) override { _provider->GetSerializer<Object>().SerializeList(item.content, "content", data); }
    void Deserialize(Chest& item, const HashPtr& data) override { _provider->GetSerializer<Object>().DeserializeList(item.content, "content", data); }
private:
    Factory::Json::ISerializerProvider* _provider = nullptr;
};
KORVASTEL_TYPE(Purse, "Test") {}
KORVASTEL_TYPE(DeepPurse, "Test") {}
KORVASTEL_TYPE(Chest, "Test") {}
KORVASTEL_TYPE(ChestSerializer, "Test") {}

class ItemComponents : public Binding::BoundToInputs {};

} // namespace

TEST_F(ItemComponents, AreShownAsTheyComeAndGo) {
    AddItem("Gold", R"({"class":"DBItem"})");
    AddItem("Gems", R"({"class":"DBItem"})");
    auto &gold = *DB::DBList::GetItem("Gold"), &gems = *DB::DBList::GetItem("Gems");
    auto purse = Make<DeepPurse>();
    DBComponentRegistry::AddComponent(gold, Make<Chest>());
    Place(R"({"class":"DataTranslatorDBItemComponent","sourceProperty":".:Inputs.a","componentTypeName":"Korvastel.KX.Purse,Test"})");
    inputs->Set(Share(gold));
    Changes();
    DBComponentRegistry::AddComponent(gems, Make<Purse>());
    EXPECT_EQ(Changes(), 0);
    DBComponentRegistry::AddComponent(gold, purse);
    EXPECT_EQ(Changes(), 1);
    EXPECT_EQ(Get("component"), Value(purse));
    DBComponentRegistry::RemoveComponent(gold, *purse);
    EXPECT_EQ(Changes(), 1);
    EXPECT_TRUE(Get("component").isNone());
}

TEST(AppSerializerProvider, GivesFieldSerializersTheOthers) {
    AddItem("Chests", R"({"class":"SerializableTypeListInfo","list":[{"key":"purse","typeName":"Korvastel.KX.Purse,Test"},
        {"key":"chest","typeName":"Korvastel.KX.Chest,Test","serializerTypeName":"Korvastel.KX.ChestSerializer,Test"}]})");
    auto provider = Make<AppSerializerProvider>();
    auto& serializer = provider->GetSerializer<Object>();
    EXPECT_EQ(&serializer, &provider->GetSerializer<Object>());
    const char* text = R"({"type":"chest","content":[{"type":"chest","content":[{"type":"purse"}]}]})";
    auto data = std::make_shared<Json::Hash>();
    serializer.Serialize(serializer.Deserialize(Json::Hash::FromString(text)), data);
    EXPECT_EQ(data->ToString(), text);
}

} // namespace Korvastel::KX
