#include "framework/content/checking/content_check.h"
#include "framework/ui/binding_forms/binding/item_model.h"
#include "tests/framework/ui/binding_forms/inputs.h"

namespace Korvastel::Binding {

using Test::Frames;

namespace {

std::string told; // what messages and writes told, in order

class Ear : public Component {
public:
    Value value() const { return _value; }
    void setValue(const Value& value) {
        _value = value;
        told += ToText(value) + ' ';
    }
    void Tell() { told += sceneObject().name + ' '; }
    void TellBoth(std::string first, int32_t second) { told += first + std::to_string(second) + ' '; }
    void Ring() { rung(); }
    Event<> rung;
private:
    Value _value;
};
KORVASTEL_TYPE(Ear, "Test") {
    type.Property("value", &Ear::value, &Ear::setValue);
    type.Property("fixed", &Ear::value);
    type.Method("Tell", &Ear::Tell);
    type.Method("Tell", &Ear::TellBoth);
    type.Method("TellBoth", &Ear::TellBoth);
    type.Event("rung", &Ear::rung);
}

class Links : public BoundToInputs {
protected:
    Links() { told.clear(); }
    std::string Told() { return std::exchange(told, {}); }
    // Children a, b and c, each with an ear.
    static constexpr const char* ThreeEars = R"(,"children":[{"name":"a","components":[{"class":"Ear"}]},{"name":"b","components":[{"class":"Ear"}]},{"name":"c","components":[{"class":"Ear"}]}])";
};

} // namespace

TEST_F(Links, WriteOneMemberIntoAnotherAtEveryChange) {
    struct Case { const char* link; Value value; const char* told; };
    const Case cases[] = {{R"(Bool","inverse":true)", true, "False False "}, {"Int\"", 2.5f, "2 2 "}, {"Float\"", "0.5", "0.5 0.5 "}, {"String\"", 3, "3 3 "},
                          {"Object\"", "x", "x x "}, {"Color\"", Color(1, 0, 0), "(1, 0, 0, 1) (1, 0, 0, 1) "}, {"Vector2\"", Vector2(1, 2), "(1, 2) (1, 2) "},
                          {"Vector3\"", Vector3(1, 2, 3), "(1, 2, 3) (1, 2, 3) "}};
    for (auto& [link, value, expected] : cases) {
        Place(R"({"class":"Ear"},{"sourceProperty":".:Inputs.a","targetProperty":".:Ear.value","class":"DataReceiverLink)" + std::string(link) + "}");
        Told();
        inputs->Set(value);
        inputs->Set(value);
        EXPECT_EQ(Told(), expected) << link;
    }
    Log::Capture log;
    Place(R"({"class":"Ear"},{"class":"DataReceiverLinkInt","sourceProperty":".:Inputs.a","targetProperty":".:Ear.fixed"})");
    EXPECT_EQ(log.text(), "Cant initialize receiver DataReceiverLinkInt\n/root\n");
}

TEST_F(Links, SwitchSceneObjects) {
    Place(R"({"class":"DataReceiverSceneObjectActive","sourceProperty":".:Inputs.a","inverse":true,"targets":["./a",null]})", ThreeEars);
    auto isActive = [&](int child) { return placed->sceneObject().children()[static_cast<size_t>(child)]->activeSelf(); };
    inputs->Set(true);
    EXPECT_FALSE(isActive(0));
    EXPECT_TRUE(isActive(1));

    Place(R"({"class":"DataReceiverTargetActive","sourceProperty":".:Inputs.a","target":"./b"})", ThreeEars);
    EXPECT_FALSE(isActive(1)); // at once

    Place(R"({"class":"DataReceiverChildrenActive","sourceProperty":".:Inputs.a"})", ThreeEars);
    EXPECT_FALSE(isActive(0) || isActive(2));
    placed->sceneObject().children()[0]->SetActive(true);
    inputs->Set(false);
    EXPECT_TRUE(isActive(0)); // the boolean is the same
    inputs->Set(true);
    EXPECT_TRUE(isActive(2));
    EXPECT_EQ(Get("isActive"), Value(true));
}

TEST_F(Links, HandAnItemToTheItemModels) {
    Place(R"({"class":"ItemModel"},{"class":"ItemModel"},{"class":"DataReceiverIItemModel","itemProperty":".:Inputs.a"})");
    std::vector<ItemModel*> models;
    placed->sceneObject().GetAll(models);
    int sets = 0;
    for (auto* model : models) model->itemChanged.Add([&] { ++sets; });
    auto item = Make<Ear>();
    inputs->Set(item);
    inputs->Set(item);
    EXPECT_EQ(sets, 2);
    EXPECT_EQ(models[1]->item(), Value(item));
    auto list = std::make_shared<List>(List{1});
    inputs->Set(list);
    list->push_back(2);
    inputs->Set(list); // the same one with another content
    EXPECT_EQ(sets, 6);
    Log::Capture log;
    Place(R"({"class":"Ear"},{"class":"DataReceiverIItemModel","itemProperty":".:Ear.value"})");
    EXPECT_TRUE(log.Contains("\"value\" belongs to no data source"));
    Call("UpdateReceiver");
}

TEST_F(Links, MessagesComeAtTheirMoment) {
    Place(R"({"class":"StartMessage","startMessages":["./a:Ear.Tell","./a:Ear.Nothing","./b:Ear.Tell"]},
        {"class":"DisableMessage","disableMessages":["./b:Ear.Tell"]},{"class":"EnableMessage","enableMessages":["./c:Ear.Tell"]})", ThreeEars);
    EXPECT_EQ(Told(), "c ");
    Log::Capture log;
    Frames(2);
    EXPECT_EQ(Told(), "a b ");
    EXPECT_EQ(log.text(), "Can't find member with name Nothing in Ear\n");
    placed->sceneObject().SetActive(false);
    EXPECT_EQ(Told(), "b ");
}

TEST_F(Links, MessagesRepeatOrWait) {
    Place(R"({"class":"SendMessageLoop","messages":["./a:Ear.Tell"]})", ThreeEars);
    Frames(1);
    EXPECT_EQ(Told(), "a ");
    Frames(54);
    EXPECT_EQ(Told(), "a a ");
    placed->sceneObject().DestroyNow();

    Place(R"({"class":"DelayedMessage","delay":0.1,"messages":["./b:Ear.Tell"]})", ThreeEars);
    Call("Restart");
    Frames(3);
    Call("Restart");
    Frames(3);
    EXPECT_EQ(Told(), "");
    Frames(4);
    EXPECT_EQ(Told(), "b ");
    Call("Restart");
    Call("Stop");
    Frames(9);
    EXPECT_EQ(Told(), "");
}

TEST_F(Links, MessagesPassOnEventsAndValues) {
    Place(R"({"class":"Ear"},{"class":"EventTranslator","event":".:Ear.rung","messages":["./a:Ear.Tell"]})", ThreeEars);
    auto& ear = *placed->sceneObject().Get<Ear>();
    for (bool on : {true, false, true}) {
        placed->setEnabled(on);
        ear.rung();
        EXPECT_EQ(Told(), on ? "a " : "");
    }
    Place(R"({"class":"MessageWithParams","args":[".:Inputs.a",".:Inputs.b"],"messages":["./a:Ear.Tell"]})", ThreeEars);
    inputs->Set("x", 5);
    Call("Send");
    EXPECT_EQ(Told(), "x5 ");
}

TEST_F(Links, MessagesAreChosenByConditions) {
    const char* states = R"("states":[{"condition":{"inverse":true,"conditions":[{"property":".:Inputs.a"},{"inverse":true,"property":".:Inputs.b"}]},"messages":["./a:Ear.Tell"]},
        {"condition":{"conditionMode":"Or","conditions":[{"property":".:Inputs.a"},{"property":".:Inputs.b"}]},"messages":["./b:Ear.Tell"]},{"messages":["./c:Ear.Tell"]}]})";
    for (const char* mode : {"First", "Every"}) {
        Place(std::string(R"({"class":"MessageTable","stateMode":")") + mode + "\"," + states, ThreeEars);
        std::string all;
        for (bool a : {false, true}) {
            inputs->Set(a, false);
            Call("Send");
            all += Told() + "| ";
        }
        EXPECT_EQ(all, mode[0] == 'F' ? "a | b | " : "a c | b c | ");
    }
}

TEST_F(Links, TheContentCheckFindsWhatLeadsNowhere) {
    Resources::AddFile("Row.template.json", R"({"name":"row","components":[{"class":"Ear"},{"class":"DataReceiverLinkInt","sourceProperty":".:Ear.value"},
        {"class":"MessageWithParams","messages":[".:Ear.TellBoth",".:Ear.Nothing"]},
        {"class":"StartMessage","startMessages":[".:Ear.Tell",".:Ear.TellBoth"]}]})");
    std::string mistakes;
    for (auto& mistake : DB::ContentCheck::Run().mistakes) mistakes += mistake + '\n';
    EXPECT_EQ(mistakes, "Row.template.json, line 1: /row, DataReceiverLinkInt.targetProperty: must be set.\n"
                        "Row.template.json, line 2: /row, MessageWithParams.messages[1]: there is no \"Nothing\" in Ear.\n"
                        "Row.template.json, line 3: /row, StartMessage.startMessages[1]: \"TellBoth\" of Ear can't be called with 0 arguments, as it is here.\n");
}

} // namespace Korvastel::Binding
