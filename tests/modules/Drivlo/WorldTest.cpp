// A child's world, driven in, built and found again.
#include <filesystem>
#include <fstream>

#include "tests/modules/ToyTest.h"

namespace fs = std::filesystem;

namespace {

bool Has(const std::string& text, const std::string& part) { return text.find(part) != std::string::npos; }
float CarX(const std::string& dump) {
  size_t at = dump.find("CarWithCharacter at ");
  return at == dump.npos ? -1000 : std::stof(dump.substr(at + 20));
}

struct DrivloWorld : ToyTest {
  DrivloWorld() : ToyTest("Drivlo") {}
  void Go(const std::string& script) { Visit("wait 2.5\ntap 0.33,0.45\nwait 3.6\n" + script); }  // by the signs
  std::string File() const { return play.Folder() + "/data/files/savedWorld.xml"; }
  const std::string toReady = "tap 0.3,0.6\nwait 2.5\n", toOwn = "tap 0.7,0.6\nwait 4\n", pullHouse = "press 0.06,0.1\nmove 0.3,0.7 0.4\nwait 0.3\nlift\nwait 0.5\n";
};

TEST_F(DrivloWorld, TheCarDrivesWhereTheFingerPoints) {
  Go(toReady + "dump start.txt\npress 0.8,0.55\nwait 1\nlift\ndump right.txt\nwait 2\npress 0.1,0.5\nwait 2.5\nlift\ndump left.txt");
  float start = CarX(play.ReadFile("start.txt")), right = CarX(play.ReadFile("right.txt")), left = CarX(play.ReadFile("left.txt"));
  EXPECT_GT(right, start + 3);
  EXPECT_LT(left, right - 3);
}

TEST_F(DrivloWorld, WhatIsBuiltStaysUntilTheNextVisit) {
  Go(toOwn + "tap Edit\nwait 2\n" + pullHouse + "dump built.txt");  // and away at once
  Go(toOwn + "dump again.txt");
  EXPECT_EQ(Count("built.txt", "QVDraggable"), 17);
  EXPECT_EQ(Count("again.txt", "QVDraggable"), 17);
  // What is dropped on the shelf goes back into it.
  Go(toOwn + "tap Edit\nwait 2\npress 0.06,0.1\nmove 0.3,0.7 0.4\nmove 0.4,0.05 0.4\nwait 0.2\nlift\nwait 0.5\ndump back.txt");
  EXPECT_EQ(Count("back.txt", "QVDraggable"), 17);
}

TEST_F(DrivloWorld, ADamagedFileIsKeptAndTheWorldBeginsAnew) {
  Go("");
  fs::create_directories(fs::path(File()).parent_path());
  std::ofstream(File()) << "<WorldSaveContainer><ItemConfigs><ItemConf";
  Go(toOwn + "dump world.txt\ntap Edit\nwait 2\ntap Back\nwait 3");
  EXPECT_EQ(Count("world.txt", "QVDraggable"), 16);
  std::ifstream kept(File() + ".damaged");
  EXPECT_EQ(std::string(std::istreambuf_iterator<char>(kept), {}), "<WorldSaveContainer><ItemConfigs><ItemConf");
  EXPECT_TRUE(fs::exists(File()));
}

TEST_F(DrivloWorld, LeavingAtAnyMomentLeavesNothingBehind) {
  for (const std::string& moment : {std::string("tap 0.7,0.6\nwait 0.3\n"), toOwn + "tap Edit\nwait 0.3\n", toOwn + "tap Edit\nwait 2\npress 0.06,0.1\nmove 0.3,0.7 0.4\n",
                                    toOwn + "tap Edit\nwait 2\ntap Delete\nwait 0.2\ntap Bomb\nwait 3.1\n", toReady + "tap Restore\nwait 0.2\n"}) {
    Go(moment + "key back\nexpect 6 selected icon\nwait 1\ndump menu.txt");
    std::string menu = play.ReadFile("menu.txt");
    EXPECT_TRUE(Has(menu, "scene Menu (active)")) << moment;
    EXPECT_FALSE(Has(menu, "MusicPlayer8bars") || Has(menu, "QV") || Has(menu, "One shot")) << moment;
  }
}

}  // namespace
