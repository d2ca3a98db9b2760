// What mixing jellies leads to, and what is kept of it.
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "modules/Jiggum/inventory/Inventory.h"
#include "modules/Jiggum/jellies/JellyManager.h"

using namespace Jiggum;
using J = JellyType;

TEST(Mixing, SomeMixturesBecomeSomethingElse) {
  SectionManager sections{""};
  JellyManager jellies{sections};
  const auto mix = [&](J below, J dropped) {
    jellies.DrawJelly(Jelly(CompoundType(below)), {0, 5});
    return jellies.DropJelly(Jelly(CompoundType(dropped)), {0, 5});
  };
  for (const auto& [below, dropped] : {std::pair(J::Brick, J::Water), {J::Water, J::Brick}}) {
    EXPECT_EQ(mix(below, dropped).found, Item(J::Transport));
    EXPECT_EQ(jellies.JellyAt({0, 5}).CompoundType, CompoundType(J::Transport));
  }
  EXPECT_EQ(mix(J::Grass, J::Red).found, Item(JObjectType::Apple));
  EXPECT_FALSE(jellies.JellyAt({0, 5})) << "the apple comes there";
  EXPECT_FALSE(mix(J::Red, J::Yellow).found);
  EXPECT_EQ(jellies.JellyAt({0, 5}).CompoundType, CompoundType(J::Yellow, J::Red));
  EXPECT_FALSE(mix(J::Red, J::Red).found);
}

TEST(Inventory, ScrollsUpAndDownAndGivesToTheSide) {
  InventoryManager manager("");
  for (const JObjectBlueprint& blueprint : AllBlueprints()) manager.AddItem(Item(blueprint.Type));
  Inventory inventory;
  inventory.Fill(manager);
  inventory.SetOpen(true);
  const engine::Rect view{0, 0, 16, 10};
  inventory.Tick(1, view);
  const engine::Vector2 secondLeaf{11.9f, 8}, first{13, 9}, middle{13, 5};
  const auto tapped = [&](engine::Vector2 at) { return inventory.Press(at), inventory.Release(); };
  EXPECT_TRUE(inventory.Press(secondLeaf));
  EXPECT_EQ(tapped(first), Item(JObjectType::Door));

  inventory.Press(middle);
  for (float y = 5; y < 8; y += 0.5f) EXPECT_FALSE(inventory.Drag({13, y}));
  EXPECT_FALSE(inventory.Release()) << "it was no tap";
  for (int i = 0; i < 300; ++i) inventory.Tick(0.016f, view);
  EXPECT_NE(tapped(first), Item(JObjectType::Door));
  const Item last = tapped({13, 2.4f});
  EXPECT_TRUE(last) << "it stops at its end";

  inventory.Press(first);
  EXPECT_FALSE(inventory.Drag({12.5f, 8.9f})) << "still over the strip";
  EXPECT_TRUE(inventory.Drag({8, 6}));
  EXPECT_FALSE(inventory.Release());
}

TEST(Inventory, EverythingInItCanBeSeen) {
  for (const JObjectBlueprint& blueprint : AllBlueprints()) {
    engine::Mesh mesh;
    mesh.triangles.resize(1);
    Inventory::PaintItem(mesh, Item(blueprint.Type), {}, 1);
    EXPECT_FALSE(mesh.positions.empty()) << static_cast<int>(blueprint.Type);
  }
}

TEST(Inventory, KeepsWhatWasFoundAndTheLatestMixtures) {
  std::string name = (std::filesystem::temp_directory_path() / "inventory-XXXXXX").string();
  const std::string folder = mkdtemp(name.data()), file = folder + "/application/found.data";
  const auto mixture = [](int i) {
    return Item(CompoundType(J::Red, static_cast<J>(1 + i / 4), static_cast<J>(1 + i % 4)));
  };
  {
    InventoryManager inventory(file);
    EXPECT_FALSE(inventory.AddItem(Item(J::Red)));
    EXPECT_TRUE(inventory.AddItem(Item(J::Transport)));
    EXPECT_TRUE(inventory.AddItem(Item(JObjectType::Apple)));
    EXPECT_FALSE(inventory.AddItem(Item(JObjectType::Apple)));
    for (int i = 0; i < 15; ++i) inventory.AddItem(mixture(i));
    inventory.AddItem(mixture(0));  // used again, so the next one that goes is another
    inventory.AddItem(mixture(15));
    inventory.Save();
  }
  InventoryManager inventory(file);
  EXPECT_TRUE(inventory.HasItem(Item(J::Transport)) && inventory.HasItem(Item(JObjectType::Apple)));
  EXPECT_FALSE(inventory.HasItem(Item(JObjectType::Donut)));
  EXPECT_EQ(inventory.PatternJellies.size(), InventoryManager::MAX_PATTERN_JELLIES);
  EXPECT_TRUE(inventory.HasItem(mixture(0)) && inventory.HasItem(mixture(15)));
  EXPECT_FALSE(inventory.HasItem(mixture(1)));
  std::filesystem::remove_all(folder);
}
