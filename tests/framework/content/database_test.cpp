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

// What is wrong with a small sound package after one file was put into it or changed.
static std::string MistakesWith(const std::string& file, const std::string& text) {
    ResetProcessState();
    Resources::AddFile("DBLoader.asset.json", R"({"class":"DBLoaderResources"})");
    Resources::AddFile("English.asset.json", R"({"class":"LanguageInfo"})");
    Resources::AddFile("English@Text.json", R"({"Axe@Title":"Axe"})");
    Resources::AddFile("Axe.asset.json", R"({"class":"SwordInfo"})");
    Resources::AddFile("Axe@Template.template.json", R"({"name":"axe"})");
    Resources::AddFile("Shop.asset.json", R"({"class":"ShopSettings","id":"x","best":"Axe"})");
    Resources::AddFile(file, text);
    std::string mistakes;
    for (auto& mistake : ContentCheck::Run().mistakes) mistakes += mistake + '\n';
    return mistakes;
}

TEST(ContentCheck, NamesEachMistakeWithFileAndMember) {
    EXPECT_EQ(MistakesWith("Notes.txt", ""), "");
    const struct {
        const char *file, *text, *mistake;
    } cases[] = {
        {"New/Axe.asset.json", R"({"class":"DBItem"})", "New/Axe: there is another item named \"Axe\" (Axe)."},
        {"DBLoader@Data.asset.json", "{\"path\":\"Axe\",\"guid\":\"a\"},\n{\"path\":\"Shop\",\"guid\":\"a\"}", "Shop: has the guid of Axe."},
        {"Axe.asset.json", R"({"class":"SwordInfo","owner":"Nobody"})", "Axe: owner: there is no item \"Nobody\"."},
        {"Axe.asset.json", R"({"class":"SwordInfo","upgrade":"Shop"})", "Axe: upgrade: \"Shop\" is no Korvastel.DB.SwordInfo."},
        {"Axe.asset.json", R"({"class":"SwordInfo","size":3})", "Axe.asset.json: size: unknown field of SwordInfo."},
        {"Bow.asset.json", R"({"class":"BowInfo"})", "Bow.asset.json: there is no asset class \"BowInfo\"; it is left out."},
        {"Bow.asset.json", "{\n\"class\" 1}", "Bow.asset.json, line 2, column 9: "},
        {"English@Text.json", R"({"Axe@Title":"Axe",})", "English@Text.json, line 1, column 20: "},
        {"English@Text.json", "{}", "Axe: there is no text \"Axe@Title\"."},
        {"Axe@Template.template.json", R"({"name":"axe","components":[{"class":"Edge"}]})", "Axe@Template.template.json: /axe: components[0]: there is no component class \"Edge\"; it is left out."},
        {"Axe@Template.template.json", R"({"name":"axe","components":[{"class":"DBResource","itemReference":"Bow"}]})", "Axe@Template: /axe, DBResource.itemReference: there is no item \"Bow\"."},
        {"Bow.asset.json", R"({"class":"FactoryItemTypeInfo","key":"bow","typeName":"Bow"})", "Bow: typeName: there is no type \"Bow\"."},
        {"Bow.asset.json", R"({"class":"SwordInfo"})", "Bow: there is no Korvastel.SceneObject at \"Bow@Template\"."},
        {"Shop.asset.json", R"({"class":"ShopSettings","id":"x"})", "Shop: best: must be set."},
        {"Shop.asset.json", R"({"class":"ShopSettings","best":"Bow"})", "Shop.asset.json: best: there is no Korvastel.DB.SwordInfo at \"Bow\"."},
        {"Inn.asset.json", R"({"class":"ShopSettings","id":"x","best":"Axe"})", "Shop: id: has the value of Inn: id."},
    };
    for (auto& wrong : cases) {
        std::string mistakes = MistakesWith(wrong.file, wrong.text);
        EXPECT_NE(mistakes.find(wrong.mistake), std::string::npos) << wrong.text << '\n' << mistakes;
    }
}

TEST(ContentCheck, ItemsKeepTheirGuids) {
    Resources::AddFile("New/Bow.asset.json", R"({"class":"DBItem"})");
    Resources::AddFile("Axe.asset.json", R"({"class":"DBItem"})");
    const char* merged = "{\"items\":[\n<<<<<<< ours\n" R"({"name":"Axe","path":"Axe","guid":"a"},)" "\n=======\n" R"({"name":"Bow","path":"Old/Bow","guid":"b"})" "\n>>>>>>> theirs\n]}\n";
    Resources::AddFile("DBLoader@Data.asset.json", merged);
    std::string index = ContentCheck::Run().index;
    EXPECT_NE(index.find(R"({"name":"Axe","path":"Axe","guid":"a"})"), std::string::npos);
    EXPECT_NE(index.find(R"({"name":"Bow","path":"New/Bow","guid":"b"})"), std::string::npos);
    Resources::AddFile("DBLoader@Data.asset.json", index);
    Resources::AddFile("New/Bow.asset.json", "{"); // will be mended
    EXPECT_EQ(ContentCheck::Run().index, index);
}

} // namespace Korvastel::DB
