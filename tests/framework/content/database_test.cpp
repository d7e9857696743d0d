#include "engine/device/device.h"
#include "framework/content/checking/content_check.h"
#include "framework/content/database/db_utils.h"
#include "framework/content/localisation/db_text.h"
#include "framework/content/platforms/platforms.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::DB {

using Test::AddItem;

namespace {

class SwordInfo : public DBItem {
public:
    DBItemReference upgrade;
    DBItemReference owner;
};
class ShopSettings : public DBItem {
public:
    std::string id;
    SwordInfo* best = nullptr;
};
KORVASTEL_TYPE(SwordInfo, "Test") {
    type.Field("upgrade", &SwordInfo::upgrade).ItemType<SwordInfo>();
    type.Field("owner", &SwordInfo::owner);
    type.SubAsset<SceneObject>("Template");
    type.Text("Title");
}
KORVASTEL_TYPE(ShopSettings, "Test") {
    type.Field("id", &ShopSettings::id).Unique();
    type.Field("best", &ShopSettings::best).NotNull();
}

class Database : public testing::Test {
protected:
    Database() {
        AddItem("Swords/Blade", R"({"class":"SwordInfo","upgrade":"Axe"})", "g1");
        Resources::AddFile("Swords/Blade@Template.template.json", R"({"name":"mesh","position":[5,0,0],"components":[{"class":"DBResource","itemReference":"Blade"}]})");
        AddItem("Swords/Axe", R"({"class":"SwordInfo","upgrade":{"itemName":"Blade","itemGuid":"g3"}})", "g2");
        AddItem("Shop", R"({"class":"ShopSettings","best":"Swords/Axe"})", "g3");
    }
    SwordInfo* Sword(const char* name) { return DBList::GetItem<SwordInfo>(name); }
};

} // namespace

TEST_F(Database, FindsItemsByNameGuidAndType) {
    EXPECT_EQ(DBList::GetItem("Blade")->name(), "Blade");
    EXPECT_EQ(DBList::GetItemByGuid<SwordInfo>("g2"), Sword("Axe"));
    EXPECT_EQ(DBList::GetItemByGuid<SwordInfo>("g3"), nullptr);
    EXPECT_EQ(DBList::GetItem(""), nullptr);
    EXPECT_EQ(DBList::GetItem<ShopSettings>().best, Sword("Axe"));
    EXPECT_EQ(DBList::GetItems<SwordInfo>().size(), 2u);
    EXPECT_EQ(DBList::GetItems()[0]->name(), "Blade"); // the order of the index
    EXPECT_EQ(DBList::GetItemGuid(Sword("Axe")), "g2");
    auto message = [](auto&& call) {
        try {
            call();
        } catch (const std::exception& error) { return std::string(error.what()); }
        return std::string();
    };
    EXPECT_EQ(message([] { DBList::GetItem<SwordInfo>("Shop", true); }), "No item SwordInfo with key Shop");
    EXPECT_EQ(message([] { DBList::GetItem<SwordInfo>("", true); }), "Can't find item with empty key");
    EXPECT_THROW(DBList::GetItem<LanguageInfo>(), std::out_of_range);
}

TEST_F(Database, ReferencesPreferTheGuidAndFollowTheName) {
    EXPECT_EQ(DBItemReferenceUtils::Get<SwordInfo>(Sword("Blade")->upgrade), Sword("Axe"));
    auto& wrong = Sword("Axe")->upgrade; // the name of one item, the guid of another
    EXPECT_EQ(DBItemReferenceUtils::Get(wrong)->name(), "Shop");
    EXPECT_EQ(DBItemReferenceUtils::Get<SwordInfo>(wrong), nullptr);
    EXPECT_THROW(DBItemReferenceUtils::To<SwordInfo>(wrong), InvalidConversion);
    DBItemReference reference = DBItemReference::Create(Sword("Axe"));
    EXPECT_EQ(reference.itemGuid, "g2");
    reference.itemGuid = "gone";
    reference.itemName = "Blade";
    EXPECT_TRUE(DBItemReferenceUtils::Is(reference, Sword("Blade")));
    EXPECT_FALSE(DBItemReferenceUtils::Has<ShopSettings>(DBItemReference()));
}

TEST_F(Database, InstantiatesTheTemplateOfAnItem) {
    auto& parent = SceneObject::Create("parent");
    auto* copy = DBUtils::InstantiateTemplate(*Sword("Blade"), &parent);
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->path(), "/parent/Blade");
    EXPECT_EQ(copy->transform().localPosition(), Vector3());
    EXPECT_EQ(DBUtils::GetDBItem<SwordInfo>(*copy), Sword("Blade"));
    EXPECT_EQ(DBUtils::GetDBItem<ShopSettings>(*copy), nullptr);
    EXPECT_EQ(DBUtils::LoadTemplate<DBResource>(Sword("Blade"))->item(), Sword("Blade"));
    Log::Capture log;
    EXPECT_EQ(DBUtils::InstantiateTemplate(*Sword("Axe"), &parent), nullptr);
    EXPECT_EQ(log.text(), "No template Template for Axe\n");
}

TEST(DBList, SortsAndLetsTheLastOfEqualKeysWin) {
    struct Runtime : IDBRuntime {
        std::vector<std::shared_ptr<SwordInfo>> swords;
        bool isInitialized() const override { return true; }
        bool isSorted() const override { return false; }
        void Initialize(bool) override {}
        std::string GetDBItemAssetPath(const IDBItem*, const std::string&) const override { return {}; }
        std::vector<RawDBItem> LoadDBItems() override {
            std::vector<RawDBItem> items;
            for (const char* name : {"b", "a", "b"}) items.push_back({"same", name, swords.emplace_back(Make<SwordInfo>()).get(), {}});
            return items;
        }
        void LoadAssets(const std::string&, bool, const Callback<const std::vector<ObjectPtr>&>& answer) override { answer({}); }
    };
    auto runtime = std::make_unique<Runtime>();
    auto& swords = runtime->swords;
    DBList::SetCustomRuntime(std::move(runtime));
    EXPECT_EQ(DBList::GetItem("b"), swords[2].get());
    EXPECT_EQ(DBList::GetItemByGuid("same"), swords[2].get());
    EXPECT_EQ(DBList::GetItems<SwordInfo>()[0], swords[1].get());
    EXPECT_EQ(DBList::GetItems<SwordInfo>().size(), 3u);
}

TEST(DBList, IsEmptyWithoutALoader) {
    Log::Capture log;
    EXPECT_EQ(DBList::GetItem("a"), nullptr);
    EXPECT_TRUE(DBList::GetItems().empty());
    EXPECT_EQ(log.text(), "No DBLoader instance\nDB initialized without IDBRuntime\n");
}

TEST(DBText, ShowsTheCurrentLanguageOverEnglish) {
    AddItem("English", R"({"class":"LanguageInfo"})");
    AddItem("Russian", R"({"class":"LanguageInfo"})");
    AddItem("Klingon", R"({"class":"LanguageInfo","enabled":false})");
    Resources::AddFile("English@Text.json", R"({"hello":"Hello, {0}","bye":"Bye","Russian@Title":"Russian","year":2024,"none":null})");
    Resources::AddFile("Russian@Text.json", R"({"hello":"Привет, {0}"})");
    int changes = 0;
    DBText::textChanged().Add([&] { ++changes; });
    EXPECT_EQ(DBTextUtils::Localize("hello", "Ann"), "Hello, Ann");
    auto* russian = DBText::GetLanguage("Russian");
    DBText::SetCurrentLanguage(russian);
    DBText::SetCurrentLanguage(russian);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(DBTextUtils::Localize("hello", "Ann"), "Привет, Ann");
    EXPECT_EQ(DBTextUtils::Localize("bye"), "Bye");
    EXPECT_EQ(DBTextUtils::Localize("year"), "2024");
    EXPECT_EQ(DBTextUtils::Localize("none"), "none");
    EXPECT_EQ(DBTextUtils::GetTitle(*russian), "Russian");
    EXPECT_FALSE(DBTextUtils::HasDescription(*russian));
    EXPECT_EQ(DBText::GetLanguage("Klingon"), nullptr);
}

TEST(Implementations, StandInByPlatformAndPriority) {
    Device::SetPlatform("Android");
    AddItem("Phone", R"({"class":"AppPlatformInfo","runtimePlatforms":["Android"]})");
    AddItem("Desktop", R"({"class":"AppPlatformInfo","runtimePlatforms":["Linux"]})");
    AddItem("Ads", R"({"class":"SwordInfo"})");
    AddItem("Store", R"({"class":"SwordInfo"})");
    AddItem("NoAds", R"({"class":"ImplementationInfo","target":"Ads","priority":1,"appPlatforms":{"platformSettings":[{"platformInfo":"Desktop"}]}})");
    AddItem("PhoneAds", R"({"class":"ImplementationInfo","target":"Ads","priority":5,"appPlatforms":{"platformSettings":[{"platformInfo":"Desktop"},{"platformInfo":"Phone"}]}})");
    AddItem("NoStore", R"({"class":"ImplementationInfo","target":"Store","appPlatforms":{"platformSettings":[{"platformInfo":"Phone","runtime":false}]}})");
    auto& ads = *DBList::GetItem("Ads");
    auto& store = *DBList::GetItem("Store");
    EXPECT_EQ(App::ImplementationUtils::GetImplementations(ads).size(), 2u);
    EXPECT_EQ(App::ImplementationUtils::GetSupportedImplementationOrSelf(ads).name(), "PhoneAds");
    EXPECT_TRUE(App::ImplementationUtils::Implemented(ads));
    EXPECT_FALSE(App::ImplementationUtils::Implemented(store));
    EXPECT_EQ(&App::ImplementationUtils::GetSupportedImplementationOrSelf(store), &store);
}

TEST(ContentCheck, NamesEachMistakeAndKeepsGuids) {
    Resources::AddFile("DBLoader.asset.json", R"({"class":"DBLoaderResources"})");
    Resources::AddFile("DBLoader@Data.asset.json", R"({"class":"DBLoaderResourcesData","items":[{"name":"Axe","path":"Old/Axe","guid":"kept"}]})");
    Resources::AddFile("New/Axe.asset.json", R"({"class":"SwordInfo","upgrade":"Shop","owner":"Nobody","size":3})");
    Resources::AddFile("Shop.asset.json", R"({"class":"ShopSettings","id":"x"})");
    Resources::AddFile("Other/Shop.asset.json", R"({"class":"ShopSettings","id":"x","best":"New/Axe"})");
    auto result = ContentCheck::Run();
    EXPECT_EQ(result.items, 3);
    EXPECT_NE(result.index.find(R"({"name":"Axe","path":"New/Axe","guid":"kept"})"), std::string::npos);
    std::sort(result.mistakes.begin(), result.mistakes.end());
    std::string text;
    for (auto& mistake : result.mistakes) text += mistake + '\n';
    EXPECT_EQ(text, "New/Axe.asset.json: size: unknown field of SwordInfo.\n"
                    "New/Axe: owner: there is no item \"Nobody\".\n"
                    "New/Axe: there is no Korvastel.SceneObject at \"New/Axe@Template\".\n"
                    "New/Axe: there is no text \"Axe@Title\".\n"
                    "New/Axe: upgrade: \"Shop\" is no Korvastel.DB.SwordInfo.\n"
                    "Shop: best: must be set.\n"
                    "Shop: id: has the value of Other/Shop: id.\n"
                    "Shop: there is another item named \"Shop\" (Other/Shop).\n");
}

} // namespace Korvastel::DB
