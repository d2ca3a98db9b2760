// The gate's arithmetic, and the order in which flows of screens run.
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "framework/parents/flows/CoordinatorRunner.h"
#include "framework/parents/flows/services/AppInfoUtil.h"
#include "framework/parents/flows/services/StoreHelpers.h"
#include "framework/parents/screens/views/ParentalLockView.h"
#include "framework/parents/spare/TextFitting.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelStore;

namespace {

// Checks the parts that the screens for parents rest on: the judgement of a typed year, the runner
// that lets flows follow one another, the common size of related texts, and the parsing of
// versions and addresses. The runner's tests write letters and signs into one string from flows
// and events alike, so that the string shows the order of everything. Flows go on only as frames
// pass, which is why each check follows a call of Frames().
struct StoreTest : WorldTest {};
using Lock = AgeVerificationParentalLockView;
using Status = Lock::AgeVerificationStatus;

TEST_F(StoreTest, OnlyTheYearDecides) {
  struct Case {
    std::vector<int> digits;
    Status expected;
  };
  // In 2026 and with ages from 18 to 130, the years 2008 (18) and 1896 (130) just pass, while 2009
  // (17) and 1895 (131) just fail. A year to come fails too, and three digits are not judged yet.
  for (const Case& c : {Case{{2, 0, 0, 8}, Status::Pass},
                        {{2, 0, 0, 9}, Status::Fail},
                        {{1, 8, 9, 6}, Status::Pass},
                        {{1, 8, 9, 5}, Status::Fail},
                        {{2, 9, 9, 9}, Status::Fail},
                        {{1, 9, 8}, Status::Unknown}})
    EXPECT_EQ(Lock::Judge(c.digits, 2026, 18, 130), c.expected) << c.digits[0] << c.digits[1] << c.digits[2];
  // The highest age, 10, lies below the lowest, 18, so no year could fit. The answer is Unknown
  // even for four complete digits.
  EXPECT_EQ(Lock::Judge({1, 9, 8, 0}, 2026, 18, 10), Status::Unknown)
      << "nobody passes a gate that is set up wrongly";
}

// Waits the given number of frames, then leaves its letter. The string is held by pointer and must
// outlive the routine.
Routine Work(std::string* done, char name, int frames) {
  for (int i = 0; i < frames; ++i) co_await NextFrame();
  *done += name;
}
Routine Fail() {
  co_await NextFrame();
  throw std::runtime_error("a flow that fails");
}

TEST_F(StoreTest, OneFlowRunsAndOneWaits) {
  Ref<CoordinatorRunner> runner = SceneObject::Create("runner")->Add<CoordinatorRunner>();
  std::string done;
  runner->OnStartedRunning.Add([&] { done += '<'; });
  runner->OnStoppedRunning.Add([&] { done += '>'; });
  runner->Initialize(nullptr);
  // The first flow runs, the second takes the one waiting place, and the third finds it occupied.
  // The string has one "<" and one ">" around both letters: the runner doesn't stop between a flow
  // and the one that waits.
  runner->RunNext(Work(&done, 'a', 3));
  runner->RunNext(Work(&done, 'b', 2));
  runner->RunNext(Work(&done, 'c', 1));  // refused
  EXPECT_TRUE(runner->IsBusy());
  Frames(12);
  EXPECT_EQ(done, "<ab>");
  EXPECT_FALSE(runner->IsBusyOrOpen());

  runner->RunNext(Fail());
  // Asked while the failing flow is under way. The callback still comes, before the runner reports
  // that it has stopped, so "!" stands between "<" and ">".
  runner->CloseIfNotBusy([&] { done += '!'; });
  Frames(6);
  runner->RunNext(Work(&done, 'd', 1));
  Frames(6);
  EXPECT_EQ(done, "<ab><!><d>") << "a flow that fails doesn't keep the next ones from running";
}

TEST_F(StoreTest, AScreenThatCantBeShownIsNotOpen) {
  Ref<CoordinatorRunner> runner = SceneObject::Create("runner")->Add<CoordinatorRunner>();
  runner->Initialize(nullptr);
  // A loader without anything to load from, so that showing the view has to fail.
  auto loader = std::make_shared<ViewLoader<View>>(nullptr, nullptr);
  bool told = false;
  loader->OnViewDidFailAction = [&] {
    told = true;
    // Checked inside the callback: the runner must already count as closed when the failure is
    // told, so that the listener can open something else at once.
    EXPECT_FALSE(runner->IsOpen());
  };
  runner->OpenView(loader);
  Frames(6);
  EXPECT_TRUE(told) << "whoever waits for an answer must go on";
  EXPECT_FALSE(runner->IsBusyOrOpen());
}

TEST_F(StoreTest, TextsThatBelongTogetherStayEquallyLarge) {
  Ref<SceneObject> canvas = SceneObject::Create("canvas");
  canvas->Add<Canvas>();
  auto fitter = canvas->Add<TextSizeFitter>();
  std::vector<Ref<Text>> texts;
  for (const char* word : {"Yes", "No", "Later"}) {
    Ref<RectTransform> place = RectTransform::Create(word, canvas.Get());
    // All places are equally large, so a difference in size could come only from the texts.
    place->SetSize({200, 50});
    texts.push_back(place->Owner().Add<Text>());
    texts.back()->SetText(word);
  }
  fitter->Add(texts);
  Frames(3);
  // Lengthens one text after another. Whichever it is, all three must shrink to the same size, so
  // the fitter can't just follow the first.
  for (const Ref<Text>& longer : texts) {
    int before = texts[0]->FontSize();
    longer->SetText(longer->GetText() + ", and whatever else has to be said in here");
    Frames(3);
    EXPECT_LT(texts[0]->FontSize(), before) << longer->GetText();
    for (const Ref<Text>& text : texts) EXPECT_EQ(text->FontSize(), texts[0]->FontSize());
    // A short text has to bring the old size back. It is "No" rather than the first word, which is
    // short enough as well.
    longer->SetText("No");
    Frames(3);
    EXPECT_EQ(texts[0]->FontSize(), before);
  }
}

TEST_F(StoreTest, VersionsAndAddresses) {
  EXPECT_EQ(Version::TryParse("2.7.315"), (Version{2, 7, 315}));
  EXPECT_EQ(Version::TryParse("2.7"), (Version{2, 7, 0}));
  // Refused are fewer than two parts, more than three, negative numbers and ones too large for a
  // 32-bit integer. A missing third part alone counts as 0.
  for (const char* wrong : {"", "abc", "2", "2.-1.0", "2.7.3.1", "2.7.99999999999"})
    EXPECT_FALSE(Version::TryParse(wrong)) << wrong;
  // Parts are compared as numbers: 7 comes before 10, although as text "10" would come first.
  EXPECT_LT((Version{2, 7, 315}), (Version{2, 10, 0}));

  for (const char* right : {"mia@example.com", "MIA.b+c@Mail.example.co", "a@b.c"})
    EXPECT_TRUE(StoreHelpers::IsValidEmailAddress(right)) << right;
  // The refused ones have no @, no dot in the domain, a dot at the start or two in a row, a hyphen
  // at the edge of a domain part, a space, or two @.
  for (const char* wrong : {"", "mia", "mia@example", ".mia@example.com", "mi..a@example.com", "mia@-b.com",
                            "mia@b-.com", "mi a@example.com", "mia@example.com ", "a@b@c.de"})
    EXPECT_FALSE(StoreHelpers::IsValidEmailAddress(wrong)) << wrong;
  EXPECT_FALSE(StoreHelpers::IsValidPassword("12345"));
  EXPECT_TRUE(StoreHelpers::IsValidPassword("123456"));
}

}  // namespace
