// Who is where.
#include "tests/modules/Hushwick/RoomTest.h"

using namespace engine;
using namespace Hushwick;

TEST_F(RoomTest, TellsWhenTheFirstComesInAndTheLastHasLeft) {
  Ref<CBArea> rug = Area({0, 0, 0}, {2, 2});
  Ref<SceneObject> cats[] = {SceneObject::Create("Tom"), SceneObject::Create("Mia")};
  for (Ref<SceneObject>& cat : cats) cat->SetTag("Cat");
  ContainsObjectWithTagContinuous watcher(&rug->Owner(), rug.Get(), "Cat");
  std::string told;
  watcher.ObjectEnteredCallback = [&](SceneObject& cat) { told += "+" + cat.Name(); };
  watcher.ObjectExitedCallback = [&](SceneObject& cat) { told += "-" + cat.Name(); };
  // The callbacks are expected from Update, so a cat has to be moved before it.
  auto move = [&](int cat, float x) {
    cats[cat]->SetPosition({x, 0, 0});
    watcher.Update();
  };
  // Both cats begin at 0,0, inside the rug, which reaches from -1 to 1. Mia is gone before the
  // first Update, so Tom is the one who came in.
  move(1, 5);
  EXPECT_EQ(told, "+Tom");
  EXPECT_EQ(ContainsObjectWithTag(&rug->Owner(), rug.Get(), "Cat").TestObjectsInside().size(), 1u);
  move(1, 0.5f);
  move(0, 5);
  EXPECT_EQ(told, "+Tom") << "Mia is still there";
  // The name told is that of the last to leave, not of the one who came in.
  move(1, 5);
  EXPECT_EQ(told, "+Tom-Mia");
  EXPECT_FALSE(GetPositionOfObjectWithTag::FindObject("Dog"));
}
