/*
 * Checks an input field, its filters and its controller together, with text coming in both through
 * the bound properties and from the keyboard. PlaceField builds the object, keeps the controller
 * in placed for Text, Set and Call, and has its notices counted in _changes. It must come first in
 * a test, since Type and the destructor use _field unchecked.
 */
#include "engine/device/input.h"
#include "engine/ui/input_field.h"
#include "tests/framework/ui/binding_forms/inputs.h"

namespace Korvastel::Extended::UI::Input {

using Test::Frames;

class TypedTexts : public Korvastel::Binding::BoundToInputs {
protected:
    ~TypedTexts() override { _field->sceneObject().DestroyNow(); } // which ends the editing, and that is counted
    void PlaceField(const std::string& controller) {
        Resources::AddFile("Upper.asset.json", R"({"class":"CaseInputFieldFilter","caseMode":"Upper"})");
        // The composite filter lists itself and a null before the real one. Text comes out in
        // capitals only if it gets past both, and following the reference to itself would never
        // end.
        auto& field = MakeObject(R"({"name":"field","rect":{},"components":[{"class":"InputField"},
            {"class":"CompositeInputFieldFilter","filters":[".:CompositeInputFieldFilter",null,"Upper"]},{"class":"InputFieldController",)" + controller + "}]}");
        _field = field.Get<InputField>();
        placed = field.components().back().get();
        Korvastel::Binding::DataBindingUtils::AddReceiver(*Cast<Korvastel::Binding::IDataSource>(*placed), _changes);
    }
    void Type(const std::string& text) {
        _field->BeginEdit();
        Korvastel::Input::FeedText(text);
        Frames();
    }
    InputField* _field = nullptr;
    Korvastel::Binding::ChangeCounter _changes;
};

TEST_F(TypedTexts, PassTheFilter) {
    PlaceField(R"("minLength":4,"maxLength":5,"defaultText":"name")");
    Call("ResetText");
    EXPECT_EQ(_field->text(), "NAME");
    EXPECT_EQ(Text("isDefaultNow"), "True");
    Set("defaultText", "kori");
    EXPECT_EQ(_field->text(), "KORI");
    // Counting starts afresh, so that placing the field and setting its default are left out.
    _changes.changes = 0;
    Type("ab");
    // The field holds KORI, so the typed "ab" would make six letters; the second one is dropped at
    // maxLength 5.
    EXPECT_EQ(_field->text(), "KORIA"); // no more than the longest text
    EXPECT_EQ(Text("text"), "KORIA");
    EXPECT_EQ(Text("isDefaultNow"), "False");
    EXPECT_EQ(Text("hasCorrectLength"), "True");
    EXPECT_EQ(_changes.changes, 1);
    // A new default replaces the text only while the default is showing, and KORIA is the user's
    // own.
    Set("defaultText", "other");
    EXPECT_EQ(_field->text(), "KORIA");
    Set("text", "abc");
    EXPECT_EQ(Text("text"), "ABC");
    // ABC has three letters and minLength is 4. A text that is too short is kept and only
    // reported.
    EXPECT_EQ(Text("hasCorrectLength"), "False");
}

TEST_F(TypedTexts, MayBeSetBeforeTheirFieldIsOn) {
    PlaceField(R"("enabled":false)");
    Set("text", "kori");
    EXPECT_EQ(_field->text(), "KORI");
}

TEST_F(TypedTexts, ComeInAlsoAfterAnError) {
    PlaceField("\"maxLength\":5");
    // Kept in a variable because Remove needs the same callback that Add was given.
    const Callback<const std::string&> fail([](const std::string&) { throw std::runtime_error("no"); });
    _field->valueChanged.Add(fail);
    EXPECT_ANY_THROW(Set("text", "a"));
    _field->valueChanged.Remove(fail);
    // The "a" got in although a listener threw. AB shows that later typing still reaches the
    // controller.
    Type("b");
    EXPECT_EQ(Text("text"), "AB");
}

TEST_F(TypedTexts, KeepTheCaret) {
    PlaceField(R"("maxLength":10)");
    Set("text", "xz");
    _field->BeginEdit();
    // The caret goes from behind XZ to between the letters. B lands behind A only if the second
    // BeginEdit in Type leaves the caret where it was.
    Korvastel::Input::FeedKey(Key::Left, true);
    Frames();
    Korvastel::Input::FeedKey(Key::Left, false);
    Type("a");
    Type("b");
    EXPECT_EQ(_field->text(), "XABZ");
}

} // namespace Korvastel::Extended::UI::Input
