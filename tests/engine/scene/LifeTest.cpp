// How objects and components live: hooks, activity, references, copies, destruction.
#include "engine/core/Fields.h"
#include "engine/scene/Scenes.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;

namespace {

// Collects what the hooks of all Tellers say, in the order of the calls. SetUp clears it, and Said
// takes it out.
std::string said;

struct Teller : Component {
  void Say(const char* what) { said += OwnerName() + "." + what + " "; }
  void OnCreate() override { Say("create"); }
  void OnEnable() override { Say("enable"); }
  void OnStart() override { Say("start"); }
  void OnFrame() override { Say("frame"); }
  void OnLateFrame() override { Say("late"); }
  void OnDisable() override { Say("disable"); }
  void OnDestroy() override { Say("destroy"); }
};

// Switches its object off from within the activation that is just creating it.
struct Sleeper : Component {
  void OnCreate() override { Owner().SetActive(false); }
};

struct Thrower : Component {
  // The reference is never set, so this throws in every frame.
  void OnFrame() override { missing->SetActive(false); }
  Ref<SceneObject> missing;
};

// Asks for its own destruction again, in both ways, while it is already being destroyed.
struct Quitter : Component {
  void OnDisable() override {
    Destroy(this);
    DestroyNow(this);
  }
};

// Not a Component, so finding it through an object has to go by what the component also derives
// from.
struct Speaker {
  virtual ~Speaker() = default;
  virtual int Word() = 0;
};

struct Doll : Component, Speaker {
  struct Part {
    std::string name;
    std::vector<float> sizes;
    void Fields(FieldVisitor& f) { f("name", name), f("sizes", sizes); }
  };
  int Word() override { return word; }
  // Only what is named here is stored. The member unsaved is left out, so a copy starts with its
  // default of 0.
  void Fields(FieldVisitor& f) override {
    f("word", word), f("friend", friendly), f("parts", parts);
    // Makes Add callable by its name, which Send uses below.
    f.Operation("Add", this, &Doll::Add);
  }
  void Add(int n) { word += n; }
  int word = 0, unsaved = 0;
  Ref<Doll> friendly;
  std::vector<Part> parts;
};

class LifeTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    said.clear();
  }
  // Empties the text as it returns it, so each check sees only what was said since the last one.
  static std::string Said() { return std::exchange(said, {}); }
};

// While the object is inactive, adding components calls nothing. Activation creates and enables
// object by object, parent first; start waits for the next frame, where each hook passes through
// all objects before the next hook begins. Switching off and on again repeats neither create nor
// start.
TEST_F(LifeTest, HooksComeInOrder) {
  auto parent = SceneObject::Create("a");
  parent->SetActive(false);
  parent->Add<Teller>();
  SceneObject::Create("b", parent.Get())->Add<Teller>();
  EXPECT_EQ(Said(), "");
  parent->SetActive(true);
  EXPECT_EQ(Said(), "a.create a.enable b.create b.enable ");
  Frames(1);
  EXPECT_EQ(Said(), "a.start b.start a.frame b.frame a.late b.late ");
  parent->SetActive(false);
  parent->SetActive(true);
  EXPECT_EQ(Said(), "a.disable b.disable a.enable b.enable ");
  Destroy(parent);
  // Destroy only marks the object; its last hooks come with the next frame.
  EXPECT_EQ(Said(), "");
  Frames(1);
  EXPECT_EQ(Said(), "a.disable a.destroy b.disable b.destroy ");
}

// The Sleeper stands before the Teller and switches "a" off during the first activation, so
// neither Teller is created. The second activation does not create the Sleeper again, so it gets
// through to both.
TEST_F(LifeTest, AnObjectSwitchedOffInItsCreationLeavesItsChildrenAsleep) {
  auto parent = SceneObject::Create("a");
  parent->SetActive(false);
  parent->Add<Sleeper>();
  parent->Add<Teller>();
  SceneObject::Create("b", parent.Get())->Add<Teller>();
  parent->SetActive(true);
  EXPECT_EQ(Said(), "");
  parent->SetActive(true);
  EXPECT_EQ(Said(), "a.create a.enable b.create b.enable ");
}

// References turn to none as soon as Destroy is called, though the object itself goes later. The
// count of live objects is therefore compared only after a frame.
TEST_F(LifeTest, AReferenceReadsAsNoneOnceItsObjectIsDestroyed) {
  int before = LiveObjectCount();
  auto object = SceneObject::Create("a");
  Ref<Teller> teller = object->Add<Teller>();
  Destroy(object);
  EXPECT_TRUE(object == nullptr);
  EXPECT_FALSE(teller);
  EXPECT_THROW(teller->Say("x"), MissingReference);
  Ref<Teller> other = SceneObject::Create("b")->Add<Teller>();
  // Destroying the owner takes its component along at once.
  DestroyNow(&other->Owner());
  EXPECT_FALSE(other);
  Frames(1);
  EXPECT_EQ(LiveObjectCount(), before);
}

// The doll hears 1 but not 10, since End came between, so its word is 1. The same Listening can
// then be used again, and this time the doll's destruction takes it off the event.
TEST_F(LifeTest, ListeningEndsWhenItIsToldToAndWithTheListener) {
  auto bell = std::make_unique<Event<int>>();
  Ref<Doll> doll = SceneObject::Create("doll")->Add<Doll>();
  Listening heard;
  heard.To(*bell, doll.Get(), &Doll::Add);
  (*bell)(1);
  heard.End();
  (*bell)(10);
  EXPECT_EQ(doll->word, 1);
  EXPECT_TRUE(bell->Empty());
  heard.To(*bell, doll.Get(), &Doll::Add);
  DestroyNow(doll.Get());
  EXPECT_TRUE(bell->Empty());
  bell.reset();
  heard.End();  // the event is gone, and nobody minds
}

// The Quitter's two further requests must neither run the destruction twice nor upset the count.
// The component goes alone at first, and its object stays with an empty list until it is destroyed
// as well.
TEST_F(LifeTest, AComponentMayDestroyItselfAgainInItsLastHook) {
  int before = LiveObjectCount();
  auto object = SceneObject::Create("door");
  Destroy(object->Add<Quitter>());
  Frames(1);
  EXPECT_TRUE(object->Components().empty());
  Destroy(object);
  Frames(1);
  EXPECT_EQ(LiveObjectCount(), before);
}

// The Thrower was made first and throws in the same round of OnFrame in which "b" is still waiting
// for its turn. "b" gets both of its hooks all the same, and the Thrower itself lives on.
TEST_F(LifeTest, WhatOneHookThrowsEndsThatCallOnly) {
  auto a = SceneObject::Create("a")->Add<Thrower>();
  SceneObject::Create("b")->Add<Teller>();
  Frames(1);
  // Drops create, enable, start and the first frame, so that the check below sees one ordinary
  // frame.
  Said();
  Frames(1);
  EXPECT_EQ(Said(), "b.frame b.late ");
  EXPECT_NE(Logged().find("MissingReference: A reference to a SceneObject"), std::string::npos);
  EXPECT_TRUE(a);
}

// References to something inside the copied tree are turned to its counterpart in the copy; others
// stay as they are. So the copy's friend is the copied "b", and the friend of that is still the
// one original "c".
TEST_F(LifeTest, ACopyHasTheStoredFieldsAndPointsIntoItself) {
  auto original = SceneObject::Create("a");
  auto doll = original->Add<Doll>();
  auto below = SceneObject::Create("b", original.Get())->Add<Doll>();
  auto outside = SceneObject::Create("c")->Add<Doll>();
  doll->word = 7;
  doll->unsaved = 9;
  doll->friendly = below;
  below->friendly = outside;
  doll->parts = {{"arm", {1, 2}}, {"leg", {3}}};
  Ref<Doll> copy = Instantiate(doll);
  EXPECT_EQ(copy->OwnerName(), "a(Clone)");
  EXPECT_EQ(copy->word, 7);
  EXPECT_EQ(copy->unsaved, 0);
  EXPECT_EQ(copy->parts[0].sizes, (std::vector<float>{1, 2}));
  // Index 0 is the copy's own Doll, index 1 the one on its child.
  EXPECT_TRUE(copy->friendly == copy->GetAllBelow<Doll>()[1]);
  EXPECT_TRUE(copy->friendly->friendly == outside);
}

// Get looks at the object alone and GetBelow also at its children, so only the second finds the
// Doll on "b". Send tells whether anything took the call: Add raises the word from 0 to 3, and
// Subtract is known to nobody.
TEST_F(LifeTest, LooksUpByInterfaceAndCallsByName) {
  auto object = SceneObject::Create("a");
  auto below = SceneObject::Create("b", object.Get())->Add<Doll>();
  EXPECT_TRUE(object->Get<Speaker>() == nullptr);
  EXPECT_TRUE(object->GetBelow<Speaker>() == below);
  EXPECT_TRUE(below->Owner().Send("Add", 3));
  EXPECT_FALSE(below->Owner().Send("Subtract", 3));
  EXPECT_EQ(object->GetBelow<Speaker>()->Word(), 3);
}

// SetParent has to work out a new local place, turn and scale that undo those of the parent, such
// as a scale of one half against its 2. When the parent then moves by -1 in x, the child goes from
// 4 to 3 whatever the parent's turn and scale.
TEST_F(LifeTest, AnObjectKeepsItsPlaceUnderANewParent) {
  auto parent = SceneObject::Create("a"), child = SceneObject::Create("b");
  parent->SetPosition({1, 2, 3});
  parent->SetEulerAngles({0, 90, 0});
  parent->SetLocalScale(2);
  child->SetPosition({4, 5, 6});
  child->SetParent(parent.Get());
  EXPECT_EQ(child->Position(), Vector3(4, 5, 6));
  EXPECT_EQ(child->LossyScale(), Vector3(1, 1, 1));
  EXPECT_EQ(child->Forward(), Vector3(0, 0, 1));
  parent->SetPosition({0, 2, 3});
  EXPECT_EQ(child->Position(), Vector3(3, 5, 6));
}

}  // namespace
