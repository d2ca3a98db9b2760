// Flip-books: which frame is shown when, and who hears of it.
#include "framework/pictures/flipbooks/FigureAnimation.h"
#include "tests/framework/pictures/FlipBook.h"

using namespace engine;
using namespace MirelMesh;

namespace {

using MeshAnimatorTest = WorldTest;

struct Case {
  int framesPerSecond;
  float seconds;
  bool loops;
  MeshAnimatorDirection direction;
  const char* diary;
};
void PrintTo(const Case& c, std::ostream* out) { *out << c.framesPerSecond << " fps, " << c.seconds << " s"; }

class OneLongFrame : public MeshAnimatorTest, public testing::WithParamInterface<Case> {};
// The whole time passes in a single engine frame, so the animator has to catch up picture by
// picture and report each one, not just the last.
TEST_P(OneLongFrame, ShowsEachFrameThatIsDue) {
  const Case& c = GetParam();
  // A lower limit would cut the longest steps, of 5 s, before they reach the animator.
  Time::SetMaximumDeltaTime(10);
  Ref<MeshAnimator> animator = NewAnimator("book", NewAnimation(5, c.framesPerSecond));
  animator->IsLoop = c.loops;
  animator->Direction = c.direction;
  animator->Play();
  Frames(1, c.seconds);
  EXPECT_EQ(animator->Get<Diary>()->Read(), c.diary);
  // Rates of 0 and below are among the cases, and they must not push the progress under zero.
  EXPECT_GE(animator->Progress(), 0);
}
constexpr auto kForward = MeshAnimatorDirection::Forward, kReverse = MeshAnimatorDirection::Reverse;
// At 10 fps, 0.35 s holds three whole steps and 0.09 s none. The seven steps in 0.75 s end a book
// of five at picture 4, or wrap to 0 when it loops. In reverse the jump to the last picture comes
// before the play. A rate of zero or less plays without moving.
INSTANTIATE_TEST_SUITE_P(Rates, OneLongFrame,
                         testing::Values(Case{10, 0.35f, false, kForward, "play 1 2 3 "},
                                         Case{10, 0.09f, false, kForward, "play "},
                                         Case{10, 0.75f, false, kForward, "play 1 2 3 4 end "},
                                         Case{10, 0.75f, true, kForward, "play 1 2 3 4 0 1 2 "},
                                         Case{10, 0.25f, false, kReverse, "4 play 3 2 "},
                                         Case{0, 5, true, kForward, "play "},
                                         Case{-10, 5, true, kForward, "play "}));

TEST_F(MeshAnimatorTest, WhatIsLeftOfAFrameCountsTowardsTheNext) {
  Ref<MeshAnimator> animator = NewAnimator("book", NewAnimation(100, 24));
  animator->Play();
  Frames(120);
  // The 120 frames are 2 s, thus 48 pictures at 24 fps. A picture lasts 2.5 frames; if the rest
  // were dropped each time it would take 3, and the index would be near 40.
  EXPECT_NEAR(animator->CurrentIndex(), 48, 1);
}

TEST_F(MeshAnimatorTest, StartsOverFromItsEndAndGoesOnAfterItWasHidden) {
  Ref<MeshAnimator> animator = NewAnimator("book", NewAnimation(4, 10));
  Ref<Diary> diary = animator->Get<Diary>();
  animator->Play(3);
  // Picture 3 is the last of four, so there is nothing left to play from it: the animator jumps
  // there, then starts over at 0.
  EXPECT_EQ(diary->Read(), "3 0 play ");
  Frames(1, 0.11f);
  animator->Owner().SetActive(false);
  // More than half a second goes by while the object is inactive. None of it may count, so the
  // next picture after 1 is 2.
  Frames(5, 0.11f);
  EXPECT_EQ(diary->Read(), "1 ");
  animator->Owner().SetActive(true);
  Frames(1, 0.11f);
  EXPECT_EQ(diary->Read(), "2 ");
  // The animator isn't at its end, so the diary says stop and not end, and the frames that follow
  // add nothing.
  animator->Stop();
  Frames(5, 0.11f);
  EXPECT_EQ(diary->Read(), "stop ");
}

TEST_F(MeshAnimatorTest, ShowsAMeshALayerAndFollowsItsSource) {
  Ref<MeshAnimator> animator = NewAnimator("book", NewAnimation(3, 10, 2));
  // Gives one width for each renderer below the animator, which is the picture's number plus one,
  // or a dash where a renderer has no mesh. Two layers at picture 2 read as 33.
  auto shown = [&] {
    std::string widths;
    for (const Ref<MeshRenderer>& renderer : animator->GetAllBelow<MeshRenderer>())
      widths += renderer->SharedMesh()
                    ? std::to_string(std::lround(renderer->SharedMesh()->GetBounds().Size().x))
                    : "-";
    return widths;
  };
  animator->Jump(2);
  EXPECT_EQ(shown(), "33");
  // An index below the range is held at picture 0 and doesn't wrap round.
  animator->Jump(-7);
  EXPECT_EQ(shown(), "11");
  animator->Jump(2);
  // The new book has pictures 0 and 1, so index 2 falls back to 1, which is 2 wide. Its third
  // layer needs one more renderer, hence three digits.
  animator->Get<MeshAnimationSource>()->SetAnimation(NewAnimation(2, 10, 3));
  Frames(1);
  EXPECT_EQ(shown(), "222") << "the nearest frame that the new one has";
  animator->Play(0);
  // Losing the animation while playing must both clear the renderers and end the play.
  animator->Get<MeshAnimationSource>()->SetAnimation(nullptr);
  Frames(2);
  EXPECT_EQ(shown(), "");
  EXPECT_FALSE(animator->IsPlaying);
}

// --- Several animators

struct MultiplexerTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    figure = SceneObject::Create("figure");
    for (const char* name : {"In", "Loop", "Out"}) NewAnimator(name, NewAnimation(4, 10), figure.Get());
  }
  // Looks at the children's own active flags, in the order of the children, and puts a space after
  // each name. Deeper objects aren't listed.
  std::string Shown() const {
    std::string names;
    for (const SceneObject* child : figure->Children())
      if (child->ActiveSelf()) names += child->Name() + " ";
    return names;
  }
  Ref<SceneObject> figure;
};

TEST_F(MultiplexerTest, PlaysOneAndStopsTheOthers) {
  // Adding the multiplexer hides all three at once, before anything is played.
  Ref<MeshAnimatorMultiplexer> multiplexer = figure->Add<MeshAnimatorMultiplexer>();
  EXPECT_EQ(Shown(), "");
  Ref<MeshAnimator> in = multiplexer->GetAnimator("In"), loop = multiplexer->GetAnimator("Loop");
  multiplexer->Play(in);
  Frames(1, 0.11f);
  EXPECT_EQ(Shown(), "In ");
  multiplexer->Play(loop, 2);
  // The switch to Loop stops In, which had got to picture 1. Loop begins at the picture asked for,
  // so its jump to 2 comes before its play.
  EXPECT_EQ(in->Get<Diary>()->Read(), "play 1 stop ");
  EXPECT_EQ(loop->Get<Diary>()->Read(), "2 play ");
  EXPECT_EQ(Shown(), "Loop ");
  EXPECT_EQ(multiplexer->Animator(), loop);
  // Solo changes who is visible, while Play also stops the one before.
  multiplexer->Solo(in);
  EXPECT_TRUE(loop->IsPlaying) << "only hidden";
  // An animator from outside the figure isn't taken on: the figure's own are hidden and there is
  // no current one.
  multiplexer->Play(NewAnimator("stranger", NewAnimation(1, 1)));
  EXPECT_EQ(Shown(), "");
  EXPECT_FALSE(multiplexer->Animator());
}

TEST_F(MultiplexerTest, KnowsItsAnimatorsByTheirWayDown) {
  auto arm = SceneObject::Create("Arm", figure.Get());
  Ref<MeshAnimator> deep = NewAnimator("In", NewAnimation(1, 1), arm.Get());
  NewAnimator("Far", NewAnimation(1, 1), figure.Get())->Owner().SetLayer(7);
  Ref<MeshAnimatorMultiplexer> multiplexer = figure->Add<MeshAnimatorMultiplexer>();
  // A key is the path below the figure, joined by dots, so the two animators named In stay apart
  // as In and Arm.In. They come in the order of the children.
  EXPECT_EQ(multiplexer->Keys(), (std::vector<std::string>{"In", "Loop", "Out", "Arm.In", "Far"}));
  EXPECT_EQ(multiplexer->GetAnimator("Arm.In"), deep);
  EXPECT_FALSE(multiplexer->GetAnimator("Wave"));
  // A mask of 1 has just the bit of layer 0, so Far on layer 7 drops out.
  multiplexer->SetLayerMask(1);
  EXPECT_FALSE(multiplexer->Contains("Far"));
}

TEST_F(MultiplexerTest, APoolGivesEachOnceARoundAndNoneTwiceInARow) {
  Ref<MeshAnimatorPool> pool = figure->Add<MeshAnimatorPool>();
  // A pool without animators gives an empty reference.
  EXPECT_FALSE(pool->NextAnimator());
  MeshAnimatorPool::List all = figure->GetAllBelow<MeshAnimator>();
  pool->SetAllAnimators(all);
  Ref<MeshAnimator> last;
  for (int round = 0; round < 20; ++round) {
    // The first round has all three; a later one begins without the last of the round before.
    std::vector<MeshAnimator*> given;
    // If the first round ends with B, the second deals A and C; if that one ends with C, the third
    // deals A and B. So two are due in each later round.
    for (size_t i = 0; i < (round == 0 ? 3u : 2u); ++i) {
      Ref<MeshAnimator> next = pool->NextAnimator();
      EXPECT_NE(next, last);
      EXPECT_EQ(std::count(given.begin(), given.end(), next.Get()), 0);
      given.push_back((last = next).Get());
    }
  }
  // With a single animator the rule against repeats has to give way, or the pool would have
  // nothing to give.
  pool->SetAllAnimators({all[0]});
  EXPECT_EQ(pool->NextAnimator(), all[0]);
  EXPECT_EQ(pool->NextAnimator(), all[0]);
}

// --- Figures that come in and stay

struct FigureTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    toy = SceneObject::Create("toy")->Add<FigureAnimation>();
    auto books = SceneObject::Create("books", &toy->Owner());
    // In and Out share this animation, and Out runs it backwards. That is what lets the figure
    // turn round at the same picture.
    auto inAndOut = NewAnimation(10, 30);
    in = NewAnimator("In", inAndOut, books.Get());
    loop = NewAnimator("Loop", NewAnimation(4, 30), books.Get());
    loop->IsLoop = true;
    out = NewAnimator("Out", inAndOut, books.Get());
    out->Direction = MeshAnimatorDirection::Reverse;
    // Comes last, when the three animators it is to manage are already below it.
    books->Add<MeshAnimatorMultiplexer>();
  }
  Ref<FigureAnimation> toy;
  Ref<MeshAnimator> in, loop, out;
};

TEST_F(FigureTest, ComesInAndThenLoops) {
  Frames(1);
  toy->Play();
  // Ten pictures at 30 fps last 20 frames of 1/60 s: after 15 In is still running, after 25 it has
  // given way to Loop.
  Frames(15);
  EXPECT_TRUE(in->IsPlaying && in->Owner().IsActive());
  Frames(10);
  EXPECT_FALSE(in->IsPlaying || in->Owner().IsActive());
  EXPECT_TRUE(loop->IsPlaying && loop->Owner().IsActive());
}

TEST_F(FigureTest, TurnsRoundAtTheSamePicture) {
  Frames(1);
  EXPECT_TRUE(toy->OutIsReversedIn());
  toy->Play();
  Frames(10);
  int frame = in->CurrentIndex();
  EXPECT_GT(frame, 2);
  // Out takes over the index that In had reached instead of starting from its own end, and then
  // counts down from there.
  toy->PlayAnimator(out);
  EXPECT_EQ(out->CurrentIndex(), frame);
  EXPECT_FALSE(loop->IsPlaying) << "it never got in";
  Frames(4);
  EXPECT_LT(out->CurrentIndex(), frame);
}

}  // namespace
