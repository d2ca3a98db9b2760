// Who is set up and called in which order.
#include <gtest/gtest.h>

#include "engine/core/Type.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/game/UpdateManager.h"
#include "tests/engine/scene/SetField.h"

using namespace Greenvat;

namespace {

// The record of one frame, written by the members themselves: a small letter for Setup or Tick, a
// capital for LateSetup.
std::string calls;

struct Member : IUpdateManaged, ISetuppable, ILateSetuppable, ITickable {
  explicit Member(char name, int level = 0) : name(name), level(level) {}
  void Setup() override {
    calls += name;
    // Adding from inside a Setup makes the list grow while the manager is still working through
    // it.
    if (child) UpdateManager::Add(*child);
  }
  int GetPriortyLevel() const override { return level; }
  void LateSetup() override { calls += static_cast<char>(std::toupper(name)); }
  void Tick() override { calls += name; }
  char name;
  int level;
  IUpdateManaged* child = nullptr;
};
// First and Second differ in nothing but their type, because the hub sorts by class name.
struct First : Member {
  using Member::Member;
};
struct Second : Member {
  using Member::Member;
};

struct Loop : testing::Test {
  Loop() {
    const auto hub = engine::MakeAsset<UpdatePriorityHub>();
    hub->Types = {engine::ClassName(typeid(First)), engine::ClassName(typeid(Second))};
    // The hub has to be in place before the first Add, which refuses types that are not on its
    // list.
    SetField(*manager, "PriorityHub", hub);
    calls.clear();
  }
  ~Loop() override { engine::DestroyNow(&manager->Owner()); }
  std::string Frame() {
    calls.clear();
    manager->OnFrame();
    manager->OnLateFrame();
    return calls;
  }
  engine::Ref<UpdateManager> manager = engine::SceneObject::Create("Manager")->Add<UpdateManager>();
};

TEST_F(Loop, GoesByTheListAndWaitsForThoseWhoComeDuringASetup) {
  Second b('b'), early('e', -1);
  First a('a'), late('l');
  b.child = &late;
  for (Member* member : {static_cast<Member*>(&b), static_cast<Member*>(&a), static_cast<Member*>(&early)})
    UpdateManager::Add(*member);
  // Setup goes by level first, so e (-1) precedes a and b, and l follows because b's Setup added
  // it. LateSetup goes by the list instead: A, then B and E as they were added, then the newcomer
  // L. Nobody ticks in this frame.
  EXPECT_EQ(Frame(), "eablABEL") << "all are set up before the first one hears of it";
  // Ticks follow the list and then the order of adding: a and l are First, b and e are Second. The
  // level has no say here.
  EXPECT_EQ(Frame(), "albe");
  UpdateManager::Remove(a);
  EXPECT_EQ(Frame(), "lbe");
}

TEST_F(Loop, WhoLeavesAtOnceWasNeverThereAndStrangersAreRefused) {
  First a('a');
  UpdateManager::Add(a);
  UpdateManager::Remove(a);
  EXPECT_EQ(Frame(), "");
  // A plain Member is of neither listed type.
  Member stranger('s');
  EXPECT_THROW(UpdateManager::Add(stranger), std::out_of_range);
}

}  // namespace
