// The order in which a root calls its masters and their parts.
#include "engine/core/Fields.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/loop/RootBehaviour.h"

using namespace engine;
using namespace Toolkit;

// Records hook calls of roots, masters and their parts as text and compares them with the expected
// order. Each hook appends its owner's name and its own, with a dot in between if a part wrote it:
// "Ginit G.init" is the master G followed by its part. Read() hands out the diary and empties it,
// so each check sees only what happened since the last one. Names are given in the order of
// creation, which is also the order of the calls.
static std::string diary;

struct Note : SubComponent {
  void Write(const char* hook) { diary += master->OwnerName() + "." + hook + " "; }
  void Init() override { Write("init"); }
  void Setup() override { Write("setup"); }
  void LateSetup() override { Write("late"); }
  void Tick() override { Write("tick"); }
  void Unsetup() override { Write("unsetup"); }
};

template <class Base>
struct Writing : Base {
  // Its hooks are called by the loop. The master only has to register it with InitSubComponent(),
  // which runs the part's Init() at once.
  Note part;
  bool throws = false;
  // The "this->" is needed because Base is a template parameter, and the compiler doesn't look
  // into such a base for plain names.
  void Write(const char* hook) { diary += this->OwnerName() + hook + " "; }
  void Init() override {
    Write("init");
    this->InitSubComponent(part);
  }
  void Setup() override { Write("setup"); }
  void LateSetup() override { Write("late"); }
  void Tick() override {
    Write("tick");
    // The exchange clears the flag before throwing, so one tick fails and the next one is normal.
    if (std::exchange(throws, false)) throw std::runtime_error("a bad day");
  }
  void Unsetup() override { Write("unsetup"); }
};
struct Actor : Writing<MasterBehaviour> {};
struct Game : Writing<RootBehaviour<Game>> {};
struct OtherGame : RootBehaviour<OtherGame> {};
struct PatientGame : Writing<RootBehaviour<PatientGame>> {
  SetupTime WhenToSetUp() const override { return SetupTime::AfterFirstFrame; }
};

class LoopTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    diary.clear();
  }
  static std::string Read() { return std::exchange(diary, {}); }
  static std::string NextFrame() {
    Frames(1);
    return Read();
  }
};

TEST_F(LoopTest, HooksInOrder) {
  Ref<Game> game = SceneObject::Create("G")->Add<Game>();
  Ref<Actor> a = SceneObject::Create("A")->Add<Actor>(), b = SceneObject::Create("B")->Add<Actor>();
  // The root starts as soon as it is added. The actors wait for the next frame, where each is
  // initialised and set up before the next one's turn, all ahead of the first ticks.
  EXPECT_EQ(Read(), "Ginit G.init Gsetup G.setup ");
  std::string ticks = "Gtick G.tick Atick A.tick Btick B.tick ";
  EXPECT_EQ(NextFrame(), "Ainit A.init Asetup A.setup Binit B.init Bsetup B.setup " + ticks);
  // The late set-up follows the ticks of the second frame and happens once.
  EXPECT_EQ(NextFrame(), ticks + "Glate G.late Alate A.late Blate B.late ");
  EXPECT_EQ(NextFrame(), ticks);
  EXPECT_EQ(Game::Instance(), game);
  EXPECT_FALSE(OtherGame::Instance());

  // Who comes later starts and ticks, but the late set-up is over.
  SceneObject::Create("C")->Add<Actor>();
  EXPECT_EQ(NextFrame(), "Cinit C.init Csetup C.setup " + ticks + "Ctick C.tick ");

  Destroy(a);
  // The destroyed master no longer ticks, and its unsetup comes at the end of the frame. There the
  // order is reversed: the part goes first, then its master.
  EXPECT_EQ(NextFrame(), "Gtick G.tick Btick B.tick Ctick C.tick A.unsetup Aunsetup ");
  EXPECT_EQ(NextFrame(), "Gtick G.tick Btick B.tick Ctick C.tick ");
}

TEST_F(LoopTest, AWholeSceneIsSetUpInOneStep) {
  SceneObject::Create("G")->Add<PatientGame>();
  SceneObject::Create("A")->Add<Actor>();
  const std::string ticks = "Gtick G.tick Atick A.tick ";
  // With AfterFirstFrame nobody ticks in the first frame. Init runs for all, then Setup for all,
  // then LateSetup for all, so a Setup() can count on every other object's Init().
  EXPECT_EQ(NextFrame(),
            "Ginit G.init Ainit A.init Gsetup G.setup Asetup A.setup Glate G.late Alate A.late ");
  EXPECT_EQ(NextFrame(), ticks);

  // A copy may be used at once: its first frame doesn't start it again.
  SceneObject::Create("B")->Add<Actor>()->OnStart();
  EXPECT_EQ(Read(), "Binit B.init Bsetup B.setup ");
  EXPECT_EQ(NextFrame(), ticks + "Btick B.tick ");
}

TEST_F(LoopTest, WhoThrowsIsBackInTheNextRound) {
  SceneObject::Create("G")->Add<Game>();
  SceneObject::Create("A")->Add<Actor>();
  Ref<Actor> b = SceneObject::Create("B")->Add<Actor>();
  SceneObject::Create("C")->Add<Actor>();
  Frames(3);
  Read();
  b->throws = true;
  // The exception ends the round: neither B's part nor C, which comes after it, ticks in this
  // frame. The error is logged and the next round is complete.
  EXPECT_EQ(NextFrame(), "Gtick G.tick Atick A.tick Btick ");
  EXPECT_NE(Logged().find("a bad day"), std::string::npos);
  EXPECT_EQ(NextFrame(), "Gtick G.tick Atick A.tick Btick B.tick Ctick C.tick ");
}

TEST_F(LoopTest, OnlyItsOwnSwitchesStopAMaster) {
  SceneObject::Create("G")->Add<Game>();
  Ref<SceneObject> room = SceneObject::Create("room");
  Ref<Actor> a = SceneObject::Create("A", &*room)->Add<Actor>(), b = SceneObject::Create("B")->Add<Actor>();
  Frames(3);
  Read();
  room->SetActive(false);
  b->SetEnabled(false);
  // A still ticks in a room that is switched off, since only its own object's switch and its own
  // enabled flag count. B's flag is off, so it is left out.
  EXPECT_EQ(NextFrame(), "Gtick G.tick Atick A.tick ");
  a->Owner().SetActive(false);
  b->SetEnabled(true);
  EXPECT_EQ(NextFrame(), "Gtick G.tick Btick B.tick ");
}

// What content writes into a part is in each copy of its master.
struct Wheel : SubComponent {
  void Fields(FieldVisitor& f) override { f("radius", radius); }
  float radius = 1;
};
struct Cart : MasterBehaviour {
  // Visiting the part here passes its fields on to copies. Without it, a copy would have the
  // default radius of 1.
  void Fields(FieldVisitor& f) override { f("wheel", wheel); }
  void Init() override { InitSubComponent(wheel); }
  Wheel wheel;
};

TEST_F(LoopTest, PartsAreCopiedWithTheirMaster) {
  SceneObject::Create("G")->Add<Game>();
  Ref<Cart> cart = SceneObject::Create("cart")->Add<Cart>();
  cart->wheel.radius = 3;
  Ref<Cart> copy = Instantiate(cart);
  Frames(1);
  EXPECT_EQ(copy->wheel.radius, 3);
  // The pointer to the master must not be copied along, or the copy's wheel would belong to the
  // first cart.
  EXPECT_EQ(copy->wheel.master, copy.Get());
  EXPECT_EQ(cart->wheel.master, cart.Get());
}
