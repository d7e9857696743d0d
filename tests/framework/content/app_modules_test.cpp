#include "framework/content/components/base_app_component.h"
#include "framework/content/modules/app_modules.h"
#include "tests/support/content.h"
#include "tests/support/scene_test.h"

namespace Korvastel::DB::App {

using Test::AddItem;
using Test::Frames;
using Test::FramesUntil;

namespace {

std::string started;

class Service : public BaseAppComponent {
public:
    std::string label;
    void OnCreate() override { started += label + ' '; }
};
KORVASTEL_TYPE(Service, "Test") { type.Field("label", &Service::label); }

class Modules : public testing::Test {
protected:
    Modules() {
        started.clear();
        AddItem("Main", R"({"class":"AppPackageInfo"})");
        AddModule("Late", R"("priority":20)", true);
        AddModule("Broken", R"("priority":1)", false);
        AddModule("Early", R"("priority":5)", true);
        AddModule("Off", R"("enabled":false)", true);
    }
    void AddModule(const std::string& name, const std::string& fields, bool hasTemplate) {
        AddItem(name, R"({"class":"AppModuleInfo","packageInfo":"Main",)" + fields + "}");
        if (hasTemplate) Resources::AddFile(name + "@Template.template.json", R"({"name":"module","components":[{"class":"Service","label":")" + name + "\"}]}");
    }
};

} // namespace

TEST_F(Modules, StartByPriorityAndDontStopOneAnother) {
    Log::Capture log;
    auto job = AppModulesInitializationJob::FromPackage(DBList::GetItem<AppPackageInfo>(), nullptr);
    bool done = false;
    job->completed().Add([&] { done = true; });
    job->Start();
    EXPECT_TRUE(done);
    EXPECT_EQ(job->progress(), 1);
    EXPECT_EQ(started, "Early Late ");
    EXPECT_TRUE(log.Contains("The module Broken has no template."));
    EXPECT_EQ(Scenes::FindObject("Early")->path(), "/Main_Modules/Early");
    EXPECT_EQ(AppComponentRegistry::GetAll<Service>().size(), 2u);
}

TEST_F(Modules, LetFramesPassWhenTheyStartAsynchronously) {
    struct Slow : Object, virtual IAppModuleInitializer {
        void Initialize(const AppModuleInfo& module, SceneObject&) override {
            started += module.name() + ' ';
            for (double end = Time::realNow() + 0.003; Time::realNow() < end;) {}
        }
    };
    auto job = AppModulesInitializationJob::FromPackage(DBList::GetItem<AppPackageInfo>(), nullptr);
    job->moduleInitializer = Make<Slow>();
    job->asyncInit = true;
    job->minInitFPS = 1000;
    job->Start();
    EXPECT_EQ(started, "Broken ");
    Ref<AppModulesInitializationJob> running = job;
    job.reset(); // it keeps itself
    EXPECT_TRUE(FramesUntil([&] { return !running.last(); }));
    EXPECT_EQ(started, "Broken Early Late ");
}

TEST_F(Modules, StartFromAnInitializerThatSurvivesScenes) {
    Log::Capture log;
    MakeObject(R"({"name":"app","components":[{"class":"AppPackageAutoInitializer","packageReference":"Main","initOnStart":true}]})");
    EXPECT_EQ(started, "");
    Frames();
    EXPECT_EQ(started, "Early Late ");
    EXPECT_TRUE(Scenes::FindObject("app")->survivesLoads());
}

} // namespace Korvastel::DB::App
