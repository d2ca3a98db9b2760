// Everything that a screen can hold, on one screen: authored, packed, drawn, touched and heard.
// GALLERY=FOLDER keeps pictures of it there.
#include <cstdlib>

#include "engine/animation/Animation.h"
#include "engine/content/Resources.h"
#include "engine/core/Type.h"
#include "engine/device/Files.h"
#include "engine/input/Input.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/video/VideoPlayer.h"
#include "tests/engine/audio/AudioTest.h"
#include "tests/engine/video/TestVideo.h"
#include "tools/author/Packer.h"

using namespace engine;

namespace {

// Packs a copy of the content folder once for all tests, then opens the packed store and loads the
// scene "Gallery" afresh for each of them. Tests find objects by name, turn places on them into
// screen places and send touches there. Each touch is followed by a frame, since the widgets
// answer while frames run. Results are read from the components, from pictures of the screen and
// from recorded sound.
class GalleryTest : public AudioTest {
 protected:
  static void SetUpTestSuite() {
    ASSERT_TRUE(Display::Open({.width = 1280, .height = 720, .headless = true}));
    StartRendering();
    Types::AddFolders();
    // The process number keeps test runs at the same time out of each other's folder.
    folder = testing::TempDir() + "gallery-" + std::to_string(getpid());
    std::filesystem::create_directories(folder);
    // The path is relative, so the tests must run from the folder that holds "content". A copy is
    // packed because the film is added to it.
    std::filesystem::copy("content", folder + "/in", std::filesystem::copy_options::recursive);
    Files::Write(folder + "/in/Film.webm", TestVideo{.width = 240, .height = 120}.Bytes());
    // The packer returns a list of texts, and only an empty one counts as success.
    ASSERT_EQ(author::PackContent(folder + "/in", folder + "/out"), std::vector<std::string>());
  }
  static void TearDownTestSuite() {
    Display::Close();
    std::filesystem::remove_all(folder);
  }
  void SetUp() override {
    AudioTest::SetUp();
    // A finger left down by an earlier test would otherwise still touch this one's screen.
    InputEvents::Reset();
    ASSERT_TRUE(Resources::Open(folder + "/out/store"));
    auto load = Scenes::LoadAsync("Gallery", LoadMode::kSingle);
    // Loading goes on while frames run. The bound of 600 makes a load that never ends fail instead
    // of hang.
    for (int i = 0; i < 600 && !load->Done(); ++i) Frames(1);
    ASSERT_TRUE(load->Done());
    Frames(30);
  }
  void TearDown() override {
    Resources::Reset();
    AudioTest::TearDown();
  }

  // Goes through the roots in order, each before what is below it, and returns the first match. A
  // name used twice therefore gives the earlier object, and a missing one throws with its name.
  static SceneObject& Find(const std::string& name) {
    for (SceneObject* root : Scenes::Active()->roots) {
      if (root->Name() == name) return *root;
      if (auto found = root->FindBelow(name)) return *found;
    }
    throw std::runtime_error("The gallery has no " + name);
  }
  template <class T>
  static T& The(const std::string& name) {
    return *Find(name).Get<T>();
  }
  // On the screen: from 0,0 at the object's lower left corner to 1,1.
  static Vector2 In(SceneObject& object, Vector2 share = {0.5f, 0.5f}) {
    auto corners = RectTransform::Of(&object)->WorldCorners();
    // Corner 0 is the lower left, 3 the lower right and 1 the upper left. Going along the two
    // edges works for turned objects too: a share of {0.75, 0.5} is three quarters along the lower
    // edge and half the way up.
    Vector3 at = corners[0] + (corners[3] - corners[0]) * share.x + (corners[1] - corners[0]) * share.y;
    // The camera is that of the object's own canvas, so that buttons standing in the world are hit
    // as well.
    return RectTransform::ToScreen(Canvas::Of(object)->EventCamera(), at);
  }
  static void Finger(TouchPhase phase, Vector2 at) {
    InputEvents::Touch(0, phase, at);
    // One frame for each event, so that a touch never begins and ends within the same frame.
    Frames(1);
  }
  static void Tap(Vector2 at) {
    Finger(TouchPhase::kBegan, at);
    Finger(TouchPhase::kEnded, at);
  }
  static void Tap(const std::string& name) { Tap(In(Find(name))); }
  static void Drag(Vector2 from, Vector2 to, int frames) {
    // The moves split the way evenly and the last one reaches the end: with 10 frames the first
    // goes a tenth of the way. Fewer frames make a faster finger, which matters to lists that
    // coast.
    Finger(TouchPhase::kBegan, from);
    for (int i = 1; i <= frames; ++i)
      Finger(TouchPhase::kMoved, from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
    Finger(TouchPhase::kEnded, to);
  }
  static void Keep(const std::string& name) {
    // Without the variable no picture is taken.
    if (const char* pictures = std::getenv("GALLERY"))
      Files::Write(std::string(pictures) + "/" + name + ".png", Graphics::CaptureScreen()->EncodePng());
  }
  static inline std::string folder;
};

TEST_F(GalleryTest, EveryWidgetAnswersAFinger) {
  Keep("start");
  const struct {
    const char* button;
    // How many clicks one tap must give: 0 for the button that is expected not to answer.
    int clicks;
  } buttons[] = {{"Button", 1}, {"Inner", 1}, {"Dead", 0}, {"Near Button", 1}, {"World Button", 1}};
  for (const auto& each : buttons) {
    int clicks = 0;
    The<Button>(each.button).OnClick.Add([&] { ++clicks; });
    Tap(each.button);
    EXPECT_EQ(clicks, each.clicks) << each.button;
  }
  Tap("Toggle");
  EXPECT_TRUE(The<Toggle>("Toggle").IsOn());
  // The drag takes hold of the handle, wherever it is now, and lets go at three quarters of the
  // slider's width.
  Drag(In(Find("Handle")), In(Find("Slider"), {0.75f, 0.5f}), 10);
  EXPECT_NEAR(The<Slider>("Slider").Value(), 0.75f, 0.03f);
  Tap("Choice");
  Frames(10);
  Keep("list");
  SceneObject& choice = Find("Choice");
  auto items = choice.GetAllBelow<DropdownItem>();
  // Stops the test here if rows are missing, since items[2] is used below.
  ASSERT_EQ(items.size(), 3u);
  SceneObject& list = Find("Dropdown List");
  // The first row starts at the list's upper edge, give or take 5 pixels.
  EXPECT_NEAR(In(items[0]->Owner(), {0, 1}).y, In(list, {0, 1}).y, 5);
  EXPECT_GE(In(items[2]->Owner(), {0, 0}).y, In(list, {0, 0}).y) << "all rows lie on the list";
  Tap(In(items[2]->Owner()));
  EXPECT_EQ(The<Dropdown>("Choice").Value(), 2);
  EXPECT_EQ(The<Text>("Caption").GetText(), "Train");
  // The tap chooses the field that gets the text, as the text itself names no target.
  Tap("Field");
  InputEvents::Text("Zoë");
  Frames(5);
  EXPECT_EQ(The<InputField>("Field").GetText(), "Zoë");
  Keep("used");
  // Nothing in the whole round of touches may have logged a complaint.
  EXPECT_EQ(Logged(), "");
}

TEST_F(GalleryTest, AListCoastsAndStops) {
  SceneObject& list = Find("List");
  RectTransform& content = *The<ScrollRect>("List").Content();
  // Six frames for more than half the list's height: the finger is still moving when it lets go,
  // which gives the list its speed.
  Drag(In(list, {0.5f, 0.2f}), In(list, {0.5f, 0.8f}), 6);
  float released = content.AnchoredPosition().y;
  EXPECT_GT(released, 100);
  Frames(10);
  float coasted = content.AnchoredPosition().y;
  EXPECT_GT(coasted, released + 50);
  Keep("coasting");
  Frames(300);
  float still = content.AnchoredPosition().y;
  EXPECT_GT(still, coasted);
  Frames(60);
  // Compared exactly, because a list that has stopped may not creep on by fractions.
  EXPECT_EQ(content.AnchoredPosition().y, still);
  // The furthest place is where the content's end meets the list's end: the content's height less
  // the list's, with 1 for rounding.
  EXPECT_LE(still, content.Height() - list.Get<RectTransform>()->Height() + 1) << "not beyond its end";
}

TEST_F(GalleryTest, AClipAndItsReverseMeet) {
  Animation &there = The<Animation>("There"), &back = The<Animation>("Back");
  there.Play();
  back.Play();
  auto state = back.State("Wave");
  state->speed = -1;
  // Played backwards, the clip has to begin at its end, as there is nothing before time 0.
  state->SetTime(state->Length());
  const int frames = 60;
  std::vector<Quaternion> forth, reverse;
  for (int i = 0; i <= frames; ++i) {
    Frames(1);
    // Taken after the frame, so forth[i] is i + 1 frames into the clip and reverse[j] is j + 1
    // frames before its end. In a clip of 60 frames the same pose is at j = 58 - i: forth[0]
    // belongs to reverse[58].
    forth.push_back(there.Owner().LocalRotation());
    reverse.push_back(back.Owner().LocalRotation());
    if (i == frames / 2) Keep("meeting");
  }
  // Each pose of one is found again in the other, counted from the end.
  for (int i = 0; i + 1 < frames; ++i) EXPECT_LT(Angle(forth[i], reverse[frames - 2 - i]), 0.1f) << i;
  EXPECT_NEAR(there.Owner().LocalEulerAngles().z, 75, 0.1f);
  // 300 degrees is the same turn as -60.
  EXPECT_NEAR(back.Owner().LocalEulerAngles().z, 300, 0.1f);
  EXPECT_GT(The<ParticleSystem>("Fountain").ParticleCount(), 40);
}

TEST_F(GalleryTest, TenSoundsMixWithoutClipping) {
  StopAudio();
  // Recording starts before the bells do, so that their loud beginning is in it.
  Listen();
  for (const auto& bell : Find("Bells").GetAllBelow<AudioSource>()) bell->Play();
  Frames(60);
  Heard heard = Finish();
  // Proves that something was heard, as silence would pass the check for clipping too.
  EXPECT_GT(Loudest(heard.left), 0.5f);
  size_t clipped = 0;
  // Counts the samples that reach full scale, which is 1 in either direction.
  for (float sample : heard.left) clipped += std::fabs(sample) > 0.999f;
  EXPECT_EQ(clipped, 0u);
}

TEST_F(GalleryTest, AFilmRunsOnTheScreen) {
  The<RawImage>("Film").SetTexture(The<VideoPlayer>("Projector").Picture());
  Vector2 middle = In(Find("Film")), top = In(Find("Film"), {0.5f, 0.95f});
  // The new texture must be drawn once before the screen is read.
  Frames(1);
  auto grey = [](Vector2 at) {
    return int{Graphics::CaptureScreen()->Pixel(static_cast<int>(at.x), static_cast<int>(at.y)).g};
  };
  // Measured against the film's own first value, so that a still picture fails however bright it
  // is.
  int before = grey(middle);
  EXPECT_LT(grey(top), 5);
  Frames(30);
  EXPECT_GT(grey(middle), before + 30);
  Keep("film");
}

}  // namespace
