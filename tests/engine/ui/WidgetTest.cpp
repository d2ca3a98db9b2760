// Text fields and drop-downs, and a page with one of each widget.
#include <cstdlib>
#include <fstream>

#include "engine/animation/AnimatedValue.h"
#include "engine/core/Type.h"
#include "tests/engine/ui/Gallery.h"

using namespace engine;
using namespace gallery;

namespace {

// The whole text goes in as one event followed by one frame, so a field tells of it as a single
// change.
void Type(const std::string& text) {
  InputEvents::Text(text);
  Frame::Run(kFixedFrame);
}

class WidgetTest : public UiTest {
 protected:
  // The accompanying key goes down first and up last, so it is held around the stroke. Both keys
  // are up again before the frames run, so a field has to act on the press and not on a key that
  // is still held.
  static void Stroke(Key key, Key with = Key::kNone) {
    if (with != Key::kNone) InputEvents::KeyDown(with);
    InputEvents::KeyDown(key);
    InputEvents::KeyUp(key);
    if (with != Key::kNone) InputEvents::KeyUp(with);
    Frames(2);
  }
  SceneObject& Page() { return canvas->Owner(); }
};
class PageTest : public PictureTest {};

TEST_F(WidgetTest, AFieldTakesWhatIsTyped) {
  InputField& field = MakeField(Page(), {100, 100, 200, 40}, "name");
  std::string told;
  field.OnValueChanged.Add(
      Delegate<void(const std::string&)>([&](const std::string& t) { told += t + " "; }));
  field.OnEndEdit.Add(
      Delegate<void(const std::string&)>([&](const std::string& t) { told += "end:" + t + " "; }));
  Type("lost");
  EXPECT_EQ(told, "");
  // The gallery's places count from the upper edge, touches from the lower one: a field at 100
  // that is 40 high covers y from 460 to 500.
  Tap({150, 480});
  EXPECT_TRUE(field.IsFocused());
  // Focus alone leaves the placeholder visible; it takes a text to hide it.
  EXPECT_TRUE(field.Placeholder()->Enabled());
  Type("Åsa");
  EXPECT_FALSE(field.Placeholder()->Enabled());
  // The caret steps back between s and a, so Backspace takes the s and n goes in its place. Shift
  // with Home then selects what is before the caret, the first two letters, and L replaces both in
  // one change.
  Stroke(Key::kLeft);
  Stroke(Key::kBackspace);
  Type("n");
  EXPECT_EQ(field.GetText(), "Åna");
  Stroke(Key::kHome, Key::kShift);
  Type("L");
  EXPECT_EQ(field.GetText(), "La");
  Stroke(Key::kReturn);
  EXPECT_FALSE(field.IsFocused());
  EXPECT_EQ(told, "Åsa Åa Åna La end:La ");
  // The end is told a second time although nothing was typed since the first.
  Tap({150, 480});
  Tap({700, 20});  // a press elsewhere ends it, too
  EXPECT_EQ(told, "Åsa Åa Åna La end:La end:La ");
}

TEST_F(WidgetTest, AFieldLeavesOutWhatItMayNotHold) {
  // A limit of 0 means none. Characters that are left out don't count towards it: of 1a2b3c4 the
  // digits 1, 2 and 3 fill the limit of 3, and the 4 finds no room.
  struct {
    const char* typed;
    int limit;
    LineType lines;
    bool digitsAtEnd;
    const char* expected;
  } cases[] = {
      {"abcdef", 4, LineType::kSingleLine, false, "abcd"},
      {"a\nb\tc", 0, LineType::kSingleLine, false, "abc"},
      {"a\r\nb", 0, LineType::kMultiLine, false, "a\nb"},
      {"1a2b3c4", 3, LineType::kSingleLine, true, "123"},
  };
  for (const auto& c : cases) {
    InputField& field = MakeField(Page(), {100, 100, 200, 40}, "");
    field.SetCharacterLimit(c.limit);
    field.SetLines(c.lines);
    if (c.digitsAtEnd)
      field.SetCharacterFilter(TextEdit::Filter([](const std::u32string& text, int index,
                                                   char32_t character) -> char32_t {
        // The filter returns the character to take, or 0 to leave it out. An index equal to the
        // size of the text means that the character would be appended.
        return index == static_cast<int>(text.size()) && character >= '0' && character <= '9' ? character : 0;
      }));
    field.Activate();
    Type(c.typed);
    EXPECT_EQ(field.GetText(), c.expected);
    if (c.digitsAtEnd) {
      // With the limit gone, just the filter is left to refuse: the 9 would go in at index 1 of a
      // text of 3 characters.
      field.SetCharacterLimit(0);
      field.SetCaretPosition(1);
      Type("9");
      EXPECT_EQ(field.GetText(), c.expected);
    }
    // Destroyed at once, so that the next case's field doesn't share the place and the typing with
    // this one.
    DestroyNow(&field.Owner());
  }
}

TEST_F(WidgetTest, AFieldShowsThePartAroundItsCaret) {
  InputField& field = MakeField(Page(), {100, 100, 100, 40}, "");
  field.Activate();
  Type("abcdefghijklmnopqrstuvwxyz");
  // The caret stands behind the z, so the end of the text is shown and the beginning is cut off.
  // The text component holds just the visible part, while GetText keeps all 26 letters.
  std::string end = field.TextComponent()->GetText();
  EXPECT_LT(end.size(), 20u);
  EXPECT_EQ(end.back(), 'z');
  Stroke(Key::kHome);
  EXPECT_EQ(field.TextComponent()->GetText().front(), 'a');
  field.SetContent(ContentType::kPassword);
  // A password is disguised in what is shown and not in what the field holds.
  EXPECT_EQ(field.TextComponent()->GetText().find('a'), std::string::npos);
  EXPECT_EQ(field.GetText().size(), 26u);

  InputField& lines = MakeField(Page(), {100, 200, 100, 60}, "");
  lines.SetLines(LineType::kMultiLine);
  lines.Activate();
  Type("one\ntwo\nthree\nfour");
  // Two lines fit into the height, and the caret is in the last one.
  EXPECT_EQ(lines.TextComponent()->GetText(), "three\nfour");
  // Three steps up lead from the fourth line to the first. The caret was behind four letters and
  // comes to stand behind the three of "one", and the visible part moves up with it.
  Stroke(Key::kUp);
  Stroke(Key::kUp);
  Stroke(Key::kUp);
  Type("!");
  EXPECT_EQ(lines.GetText(), "one!\ntwo\nthree\nfour");
  EXPECT_EQ(lines.TextComponent()->GetText().substr(0, 8), "one!\ntwo");
}

TEST_F(WidgetTest, ATextIsAsHighAsItsWidthDemands) {
  // The column starts with a height of 0. The fitter asks the layout group for one, and that
  // depends on how many lines the text needs at the given width, so the width has to be settled
  // first.
  RectTransform& column = Place("column", Page(), {0, 0, 400, 0});
  column.Owner().Add<VerticalLayoutGroup>();
  column.Owner().Add<ContentSizeFitter>()->SetVerticalFit(FitMode::kPreferredSize);
  Text& text = Label(column.Owner(), {0, 0, 0, 0}, "A few words that need more lines in a narrow column", 20);
  Frames(1);
  float wide = column.Height();
  column.SetSize(kHorizontal, 100);
  Frames(1);
  EXPECT_GT(column.Height(), 2 * wide);
  EXPECT_EQ(text.GetRectTransform().Height(), column.Height());
  // As the height follows the text, no line may be cut off.
  EXPECT_EQ(text.GetLayout()->VisibleLines(), static_cast<int>(text.GetLayout()->Lines().size()));
}

TEST_F(WidgetTest, ClipsAnimateStoredFields) {
  Types::AddFolders();
  InputField& field = MakeField(Page(), {100, 100, 200, 40}, "");
  field.Activate();
  Type("kept");
  // Each case writes one stored field by name and reads an effect of it elsewhere. The anchored y
  // of -70 counts from the canvas's upper edge, 300 above its middle, so the local y is 230. Red
  // leaves no green in the vertices of the mesh. A new caret colour must not disturb the four
  // letters typed before.
  struct {
    const char* name;
    std::array<float, 4> value;
    std::function<float()> result;
    float expected;
  } cases[] = {
      {"RectTransform.m_AnchoredPosition", {50, -70}, [&] { return field.Owner().LocalPosition().y; }, 230},
      {"RectTransform.m_SizeDelta",
       {300, 40},
       [&] { return field.Placeholder()->GetRectTransform().Width(); },
       176},
      {"Image.m_Color",
       {1, 0, 0, 1},
       [&] { return field.Get<Image>()->GetMesh().vertices[0].color.g * 1.0f; },
       0},
      {"InputField.m_CaretColor",
       {1, 0, 0, 1},
       [&] { return static_cast<float>(field.GetText().size()); },
       4},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    AnimatedValue value;
    int part = -1;
    ASSERT_TRUE(value.Find(field.Owner(), c.name, part));
    EXPECT_TRUE(value.Write(c.value.data()));
    // Gives layout and meshes a frame to take up the written value.
    Frames(1);
    EXPECT_EQ(c.result(), c.expected);
  }
}

TEST_F(WidgetTest, ContentCanNameAndCopyEveryClass) {
  Types::AddFolders();
  for (const char* name : {"Canvas", "Image", "Text", "Mask", "ScrollRect", "Button", "Toggle", "Slider",
                           "Dropdown", "InputField", "GridLayoutGroup", "ContentSizeFitter", "EventSystem"}) {
    SCOPED_TRACE(name);
    // Needs the namespace, as plain Type is the typing function here.
    const engine::Type* type = Types::Find(name);
    ASSERT_TRUE(type);
    auto object = SceneObject::Create(name, &Page());
    object->Add(*type);
    auto copy = Instantiate(object.Get(), &Page());
    // Compared with the first object and not with a fixed number, so that components which came
    // along with the named one count too.
    EXPECT_EQ(copy->Components().size(), object->Components().size());
  }
  // Lets the objects and their copies run with nothing set up, which may not log a word.
  Frames(2);
  EXPECT_EQ(Logged(), "");
}

TEST_F(WidgetTest, ADropdownIsOpenUntilSomethingIsTapped) {
  Dropdown& dropdown = MakeDropdown(Page(), {100, 100, 200, 40}, {"Bat", "Cat", "Owl"});
  // Covers y from 380 to 460, just where the list will open, and was made after the drop-down. The
  // list has to lie above it all the same, or the tap on the second row would end up here.
  NewImage("under the list", {100, 380, 200, 80})->Owner().Add<Button>();
  // No option has this index, so it shows that closing the list without a choice tells nothing.
  int told = -9;
  dropdown.OnValueChanged.Add(Delegate<void(int)>([&](int value) { told = value; }));
  Tap({150, 480});
  ASSERT_TRUE(dropdown.IsOpen());
  EXPECT_TRUE(World::Find("canvas/Blocker") == dropdown.Blocker());
  // The list gets a frame to lie in its place before it is touched.
  Frames(1);
  Tap({700, 50});  // the blocker
  EXPECT_FALSE(dropdown.IsOpen());
  EXPECT_FALSE(World::Find("canvas/Blocker"));
  EXPECT_EQ(told, -9);
  Tap({150, 480});
  Frames(1);
  // Down from the top: 140 to the lower edge of the drop-down, a gap of 4, the first row of 36,
  // then 16 into the second.
  Tap({150, 600 - 140 - 4 - 36 - 16});  // the second row
  EXPECT_EQ(told, 1);
  EXPECT_EQ(dropdown.CaptionText()->GetText(), "Cat");
  EXPECT_FALSE(dropdown.IsOpen());
  dropdown.ClearOptions();
  EXPECT_EQ(dropdown.CaptionText()->GetText(), "");
}

TEST_F(PageTest, HasOneOfEach) {
  Image& page = Panel("Page", canvas->Owner(), {20, 20, 760, 560}, kPaper);
  SceneObject& on = page.Owner();
  Label(on, {30, 20, 400, 40}, "One of <color=#FF7D6B>each</color>", 32, kInk, TextAnchor::kMiddleLeft);
  Button& button = MakeButton(on, {30, 80, 180, 50}, "Tap me", kCoral);
  Slider& slider = MakeSlider(on, {30, 160, 180, 20});
  Toggle &first = MakeToggle(on, {30, 210, 40, 40}, kCoral),
         &second = MakeToggle(on, {80, 210, 40, 40}, kSky);
  auto group = on.Add<ToggleGroup>();
  first.SetGroup(group);
  second.SetGroup(group);
  InputField& field = MakeField(on, {30, 280, 180, 40}, "your name");
  InputField& password = MakeField(on, {30, 330, 180, 40}, "password");
  password.SetContent(ContentType::kPassword);
  Dropdown& dropdown = MakeDropdown(on, {30, 390, 180, 40}, {"Bat", "Cat", "Owl"});
  ScrollRect& list = MakeList(on, {250, 80, 200, 350}, 20);

  // Three cells of 70 with gaps of 10 take 230 of the 240, so the five parts make rows of three
  // and two. They are filled from a fifth up to the whole.
  auto grid = Place("Grid", on, {490, 80, 240, 160}).Owner().Add<GridLayoutGroup>();
  grid->SetCellSize({70, 70});
  grid->SetSpacing({10, 10});
  for (int i = 0; i < 5; ++i) {
    Image& part = Panel("Part", grid->Owner(), {0, 0, 70, 70}, i % 2 ? kSky : kLeaf);
    part.SetType(ImageType::kFilled);
    part.SetFillOrigin(2);
    part.SetFillAmount(static_cast<float>(i + 1) / 5);
  }
  Text& languages = Label(on, {490, 250, 240, 180},
                          "Hello · 你好 · こんにちは\nสวัสดี · Привет\nمرحبا بالعالم\nשלום עולם", 22);
  languages.Owner().Add<Outline>()->SetEffectColor(kShade);
  // 40 is the upper bound for the best fit. The text is too long for 240 x 60 at that size, so a
  // smaller one has to be chosen.
  Text& fitted = Label(on, {490, 450, 240, 60}, "As large as its room allows, and no larger than that", 40);
  fitted.SetBestFit(true);
  fitted.SetBestFitMinSize(8);

  Frames(2);
  int clicks = 0;
  button.OnClick.Add(Action([&] { ++clicks; }));
  // The page starts 20 from the left and the top, so the middle of the button is at x = 20 + 30 +
  // 90 and y = 600 - 20 - 80 - 25. The other taps are found in the same way.
  Tap({140, 475});
  EXPECT_EQ(clicks, 1);
  // The slider begins at x = 50 and is 180 wide: 135 / 180 = 0.75.
  Tap({185, 410});
  EXPECT_NEAR(slider.Value(), 0.75f, 0.01f);
  Tap({70, 350});
  Tap({120, 350});
  EXPECT_FALSE(first.IsOn());
  EXPECT_TRUE(second.IsOn());
  Tap({140, 280});
  Type("Maja");
  Tap({140, 230});
  Type("secret");
  EXPECT_EQ(field.GetText() + " " + password.GetText(), "Maja secret");
  Press({370, 200});
  Move({370, 240});
  // The drag begins with the move to 240, so the content follows for the 60 units from there;
  // coasting must add to that.
  Move({370, 300});
  Lift({370, 300});
  Frames(60);
  EXPECT_GT(list.Content()->AnchoredPosition().y, 60);
  // The drop-down comes last, because its blocker would catch the taps meant for other widgets. It
  // also leaves the list open in the picture.
  Tap({140, 170});
  Frames(2);
  EXPECT_TRUE(dropdown.IsOpen());
  EXPECT_LT(fitted.ChosenFontSize(), 40);
  EXPECT_EQ(Logged(), "");
  // The picture is for looking at; nothing compares it.
  std::ofstream(testing::TempDir() + "canvas_page.png", std::ios::binary)
      << Graphics::CaptureScreen()->EncodePng();
}

}  // namespace
