#include "framework/content/database/db_utils.h"
#include "framework/content/database/json_db_item.h"
#include "framework/content/factory/base_serializer.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::Factory {

using Test::AddItem;

namespace {

class IPrice : public virtual Interface {};
class GoldPrice : public Object, public virtual IPrice {
public:
    int32_t amount = 0;
};
class FreePrice : public Object, public virtual IPrice {};
class BigGoldPrice : public GoldPrice {};
class AnyPrice : public Object, public virtual IPrice {
    virtual void Pay() = 0;
};
class Tile : public Object {};
class GoldPriceSerializer : public Object, public virtual Korvastel::Json::IJsonSerializer<GoldPrice> {
    void Serialize(const GoldPrice& item, const HashPtr& data) override { data->Set("amount", item.amount); }
    void Deserialize(GoldPrice& item, const HashPtr& data) override { item.amount = Korvastel::Json::JsonValuesUtils::GetInt32(data, "amount"); }
};
KORVASTEL_TYPE(GoldPrice, "Test") {}
KORVASTEL_TYPE(FreePrice, "Test") {}
KORVASTEL_TYPE(BigGoldPrice, "Test") {}
KORVASTEL_TYPE(AnyPrice, "Test") {}
KORVASTEL_TYPE(Tile, "Test") {}
KORVASTEL_TYPE(GoldPriceSerializer, "Test") {}

class TypeFactory : public testing::Test {
protected:
    TypeFactory() {
        AddItem("Tile", R"({"class":"FactoryItemTypeInfo","key":"gold","typeName":"Korvastel.Factory.Tile,Test"})");
        AddItem("Gold", R"({"class":"SerializableFactoryItemTypeInfo","key":"Gold","typeName":"Korvastel.Factory.GoldPrice,Test","serializerTypeName":"Korvastel.Factory.GoldPriceSerializer,Test"})", "g");
        AddItem(
            "Prices",
            R"({"class":"SerializableTypeListInfo","list":[{"key":"free","typeName":"Korvastel.Factory.FreePrice,Test"},{"key":"lost","typeName":"Nothing"},{"key":"any","typeName":"Korvastel.Factory.AnyPrice,Test"}]})");
    }
    HashPtr Parse(const char* text) { return Korvastel::Json::Hash::FromString(text); }
};

} // namespace

TEST_F(TypeFactory, ChoosesTheClassByKeyAndBaseType) {
    EXPECT_TRUE(Cast<GoldPrice>(FactoryUtils::CreateInstance<IPrice>("GOLD").get())); // another class has the key under another base
    EXPECT_TRUE(FactoryUtils::CreateInstance<Tile>("gold"));
    EXPECT_EQ(FactoryUtils::FindTypeInfo(typeid(BigGoldPrice)), nullptr);
    Log::Capture log;
    EXPECT_FALSE(FactoryUtils::CreateInstance<IPrice>("silver"));
    EXPECT_EQ(log.text(), "Unknown Korvastel.Factory.IPrice type key: silver\n");
}

TEST_F(TypeFactory, WritesAndReadsObjectsWhoseClassVaries) {
    Json::BaseSerializer<IPrice> serializer;
    auto gold = Make<GoldPrice>();
    gold->amount = 7;
    auto data = Parse(R"({"old":1})");
    std::vector<std::shared_ptr<IPrice>> prices{gold, nullptr, Make<FreePrice>(), Make<BigGoldPrice>()};
    {
        Log::Capture log;
        serializer.SerializeList(prices, "prices", data);
        EXPECT_EQ(log.text(), "No serializer for type \"BigGoldPrice\"\n");
    }
    EXPECT_EQ(data->ToString(), R"({"old":1,"prices":[{"type":"Gold","amount":7},{},{"type":"free"},{}]})");
    auto read = serializer.DeserializeList("prices", data);
    ASSERT_EQ(read.size(), 4u);
    EXPECT_EQ(Cast<GoldPrice>(read[0].get())->amount, 7);
    EXPECT_FALSE(read[1]);
    EXPECT_TRUE(Cast<FreePrice>(read[2].get()));
    serializer.SerializeList(std::vector<std::shared_ptr<IPrice>>(), "prices", data);
    EXPECT_EQ(data->ToString(), R"({"old":1})");

    EXPECT_FALSE(serializer.Deserialize(Parse(R"({"type":"  "})")));
    EXPECT_THROW(serializer.Deserialize(Parse(R"({"type":"any"})")), std::invalid_argument); // is abstract
    Log::Capture log;
    EXPECT_FALSE(serializer.Deserialize(Parse(R"({"type":"lost"})")));
    EXPECT_EQ(log.text(), "No serializer for key \"lost\"\n");
}

TEST_F(TypeFactory, AnExplicitSerializerComesBeforeTheContentsOne) {
    struct Doubling : Object, virtual Korvastel::Json::IJsonSerializer<BigGoldPrice> {
        void Serialize(const BigGoldPrice& item, const HashPtr& data) override { data->Set("double", item.amount * 2); }
        void Deserialize(BigGoldPrice& item, const HashPtr& data) override { item.amount = Korvastel::Json::JsonValuesUtils::GetInt32(data, "double") / 2; }
    };
    Json::BaseSerializer<IPrice> serializer;
    EXPECT_TRUE(serializer.SetSerializer<BigGoldPrice>("Gold", Make<Doubling>()));
    auto item = serializer.Deserialize(Parse(R"({"type":"gold","double":8})"));
    EXPECT_EQ(Cast<BigGoldPrice>(item.get())->amount, 4);
    serializer.ClearCache();
    EXPECT_FALSE(Cast<BigGoldPrice>(serializer.Deserialize(Parse(R"({"type":"gold"})")).get()));
}

TEST_F(TypeFactory, JsonNamesItemsSoThatRenamedOnesAreFound) {
    using DB::Json::JsonDBItemUtils, Korvastel::Json::JsonValuesUtils;
    auto* gold = DB::DBList::GetItem("Gold");
    auto data = Parse("{}");
    JsonDBItemUtils::SerializeDBItemIntegrity(gold, "item", data);
    EXPECT_EQ(data->ToString(), R"({"itemName":"Gold","itemGuid":"g"})");
    for (const char* text : {R"({"itemName":"Gold"})", R"({"itemName":"Old","itemGuid":"g"})", R"({"item":"Gold"})"})
        EXPECT_EQ(JsonDBItemUtils::DeserializeDBItemIntegrity("item", Parse(text)), gold) << text;
    EXPECT_EQ(JsonDBItemUtils::DeserializeDBItemIntegrity("item", Parse("{}")), nullptr);
    JsonDBItemUtils::Set(data, "none", nullptr);
    EXPECT_TRUE(data->Contains("none"));
    EXPECT_THROW(JsonDBItemUtils::Set(nullptr, "none", gold), std::invalid_argument);
    EXPECT_EQ(JsonDBItemUtils::GetDBItem<SerializableTypeListInfo>(data, "itemName"), nullptr);

    std::vector<DB::IDBItem*> listed;
    for (auto* item : JsonValuesUtils::GetEnumerable<DB::IDBItem*>(Parse(R"({"items":["Gold","Old"]})"), "items", &JsonDBItemUtils::ConvertToDBItem<DB::IDBItem>))
        listed.push_back(item);
    EXPECT_EQ(listed, (std::vector<DB::IDBItem*>{gold, nullptr}));
    DB::IDBItem* parsed = nullptr;
    EXPECT_TRUE(DB::DBUtils::TryParse("Gold", parsed));
    EXPECT_EQ(parsed, gold);
}

} // namespace Korvastel::Factory
