/*
 * Drives a Processor through states that write each call into a shared Diary, so that the order of
 * calls can be compared as one text. A "+" stands for Activate, a "." for Process and a "-" for
 * Deactivate, each followed by the state's name. Photo takes some frames to leave, while Home can
 * refuse to be left.
 */
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/states/Processor.h"

using namespace Toolkit;

namespace {
struct Diary : IStateContext {
  std::string text;
};

struct Note : State {
  explicit Note(std::string name) : name(std::move(name)) {}
  void Activate(IStateContext& diary) override { Write(diary, "+"); }
  void Process(IStateContext& diary) override { Write(diary, "."); }
  void Deactivate(IStateContext& diary) override { Write(diary, "-"); }
  void Write(IStateContext& diary, const char* what) const {
    dynamic_cast<Diary&>(diary).text += what + name;
  }
  std::string name;
};
struct Home : Note {
  Home() : Note("Home") {}
  bool IsBlocking() override { return locked; }
  bool locked = false;
};
struct Cellar : Home {};
struct Photo : Note {
  Photo() : Note("Photo") {}
  bool ShouldTransitionImmediately() override { return false; }
  bool IsTransitioning() override { return framesLeft > 0; }
  void ProcessTransition() override { --framesLeft; }
  void Deactivate(IStateContext& diary) override {
    Note::Deactivate(diary);
    // Starts the way out. ProcessTransition counts it down, and IsTransitioning holds until it
    // reaches 0.
    framesLeft = 2;
  }
  int framesLeft = 0;
};

class ProcessorTest : public WorldTest {
 protected:
  // Empties the diary as it reads it, so that each check sees just what was written since the one
  // before.
  std::string Told() { return std::exchange(diary.text, {}); }
  Diary diary;
  Home home;
  Photo photo;
  // Has to stay the last member: it is built from the others, and the first state already writes
  // "+Home" into the diary.
  Processor modes{{&home, &photo}, home, diary};
};

TEST_F(ProcessorTest, AStateWithoutAWayOutIsLeftAtOnce) {
  EXPECT_TRUE(modes.RequestStateSwitch<Photo>(diary));
  modes.Update(diary);
  EXPECT_EQ(Told(), "+Home-Home+Photo.Photo");
  EXPECT_EQ(modes.GetCurrentState<Photo>(), &photo);
  EXPECT_EQ(modes.GetCurrentState<Home>(), nullptr);
}

TEST_F(ProcessorTest, TheNextStateWaitsForTheWayOut) {
  modes.RequestStateSwitch<Photo>(diary);
  // Drops "+Home-Home+Photo". The switch to Photo is made within the request, before an Update.
  Told();
  EXPECT_TRUE(modes.RequestStateSwitch<Home>(diary));
  modes.Update(diary);
  EXPECT_FALSE(modes.RequestStateSwitch<Photo>(diary)) << "it is on its way out";
  EXPECT_EQ(Told(), "-Photo");
  modes.Update(diary);
  modes.Update(diary);
  EXPECT_EQ(Told(), "+Home.Home");
}

TEST_F(ProcessorTest, RequestsThatChangeNothing) {
  Told();
  EXPECT_TRUE(modes.RequestStateSwitch<Home>(diary)) << "it is there already";
  home.locked = true;
  EXPECT_FALSE(modes.RequestStateSwitch<Photo>(diary)) << "it refuses";
  home.locked = false;
  EXPECT_FALSE(modes.RequestStateSwitch<Cellar>(diary)) << "a class of its own, though it is a Home";
  EXPECT_EQ(Logged(),
            "Unable to find requested state [Cellar] in RequestStateSwitch.  Was the state registered?\n");
  // Asking for the state that is already there must not leave and enter it again.
  EXPECT_EQ(Told(), "");
}

}  // namespace
