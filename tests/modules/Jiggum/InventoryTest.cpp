// What mixing jellies leads to, and what is kept of it.
#include "modules/Jiggum/inventory/Inventory.h"
#include "modules/Jiggum/objects/ObjectPainter.h"
#include "modules/Jiggum/world/World.h"
#include "tests/modules/Jiggum/WithContent.h"

using namespace Jiggum;
using J = JellyType;

struct FoundThings : WithContent {
  World world{""};
  Realm& realm = world.CurrentRealm();
};

TEST_F(FoundThings, SomeMixturesBecomeSomethingElse) {
  // Nobody here hands the finds to it, yet it is asked for them below, so it has to exist before
  // the first mixing.
  InventoryManager found(folder + "/found.data");
  const auto mix = [&](J below, J dropped) {
    // Drawing replaces whatever the last mixing left in this cell, so the mixtures do not build on
    // each other.
    realm.jellies.DrawJellyAtPosition(Jelly(CompoundType(below)), {0, 5});
    return realm.jellies.DropJellyAtPosition(Jelly(CompoundType(dropped)), {0, 5},
                                             JellyAnimationFlag::APPEAR_AS_MOVED);
  };
  // Which of the two lies below makes no difference.
  for (const auto& [below, dropped] : {std::pair(J::Brick, J::Water), {J::Water, J::Brick}}) {
    EXPECT_TRUE(mix(below, dropped).didMerge);
    EXPECT_EQ(realm.jellies.JellyAtPosition({0, 5}).CompoundType, CompoundType(J::Transport));
  }
  EXPECT_TRUE(found.HasItem(Item(J::Transport)));
  EXPECT_TRUE(mix(J::Grass, J::Red).transformedToObject);
  EXPECT_TRUE(realm.objects.ObjectAt({0.5f, 5.5f})->Is(JObjectType::Apple));
  EXPECT_TRUE(found.HasItem(Item(JObjectType::Apple)));
  EXPECT_FALSE(mix(J::Red, J::Yellow).transformedToObject);
  // The dropped kind comes first in the mixture and the one below follows.
  EXPECT_EQ(realm.jellies.JellyAtPosition({0, 5}).CompoundType, CompoundType(J::Yellow, J::Red));
  EXPECT_FALSE(mix(J::Red, J::Red).didMerge);
}

TEST(ListScroll, RollsOnAndReturnsFromBeyondItsEnds) {
  ListScroll list;
  list.Begin(0);
  // The finger goes up to about 1.8 in steps of 0.2, on a list that ends at 3.
  for (float y = 0; y < 2; y += 0.2f) list.Follow(y, 3);
  EXPECT_NEAR(list.Position(), 1.8f, 0.3f);
  const float left = list.Position();
  // These are 9.6 seconds, enough for the list to come to rest. It rolls on from where the finger
  // left it, but not noticeably beyond its end.
  for (int i = 0; i < 600; ++i) list.Coast(0.016f, 3);
  EXPECT_GT(list.Position(), left);
  EXPECT_LE(list.Position(), 3.05f);
  list.Begin(0);
  // The finger goes almost 9 beyond the beginning and the list less than 3. Once it is let go, it
  // returns to 0.
  for (float y = 0; y > -9; y -= 0.2f) list.Follow(y, 3);
  EXPECT_LT(list.Position(), 0);
  EXPECT_GT(list.Position(), -3) << "it follows less and less";
  for (int i = 0; i < 600; ++i) list.Coast(0.016f, 3);
  EXPECT_NEAR(list.Position(), 0, 0.05f);
}

TEST_F(FoundThings, EverythingHasAPicture) {
  for (const JObjectBlueprint& blueprint : JObjectHub::Get().GetAllBlueprints()) {
    engine::Mesh mesh;
    mesh.triangles.resize(1);
    JellyObject model(blueprint);
    for (int i = 0; i < 9; ++i) model.View().Tick(0.1f);
    ObjectPainter(mesh).Paint(model, {});
    EXPECT_FALSE(mesh.positions.empty()) << static_cast<int>(blueprint.Type);
  }
}

TEST_F(FoundThings, AreKeptWithTheLatestMixtures) {
  const std::string file = folder + "/application/found.data";
  // The numbers 0 to 15 give each pair of the values 1 to 4 once: 6 gives 2 and 3.
  const auto mixture = [](int i) {
    return Item(CompoundType(J::Red, static_cast<J>(1 + i / 4), static_cast<J>(1 + i % 4)));
  };
  {
    InventoryManager inventory(file);
    int found = 0;
    inventory.OnNewItem = [&](const Item&) { ++found; };
    // Both things are added twice, but the second time they are not new, so two finds are reported
    // and not four.
    for (int i = 0; i < 2; ++i) {
      inventory.AddItem(Item(J::Transport));
      inventory.AddItem(Item(JObjectType::Apple));
    }
    EXPECT_EQ(found, 2);
    for (int i = 0; i < 15; ++i) inventory.AddItem(mixture(i));
    inventory.AddItem(mixture(0));  // used again, so the next one that goes is another
    // One more than there is room for. Mixture 0 was just renewed, so mixture 1 is the oldest and
    // has to go.
    inventory.AddItem(mixture(15));
    inventory.Save();
  }
  InventoryManager inventory(file);
  // These were added before all the mixtures and are still there, so mixtures do not push them
  // out.
  EXPECT_TRUE(inventory.HasItem(Item(J::Transport)) && inventory.HasItem(Item(JObjectType::Apple)));
  EXPECT_FALSE(inventory.HasItem(Item(JObjectType::Donut)));
  EXPECT_EQ(inventory.PatternJellies.Count(), InventoryManager::MAX_PATTERN_JELLIES);
  EXPECT_TRUE(inventory.HasItem(mixture(0)) && inventory.HasItem(mixture(15)));
  EXPECT_FALSE(inventory.HasItem(mixture(1)));
}
