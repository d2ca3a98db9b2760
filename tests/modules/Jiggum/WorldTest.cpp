// What new worlds begin with, and what is remembered from one to the next.
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "modules/Jiggum/world/ApplicationData.h"
#include "modules/Jiggum/world/FilePaths.h"
#include "modules/Jiggum/world/PackedFiles.h"
#include "modules/Jiggum/world/PremadeWorld.h"
#include "modules/Jiggum/worldselect/MusicBeats.h"

using namespace Jiggum;

TEST(PremadeThing, IsReadFromALine) {
  PremadeThing thing;
  thing.ReadText("Window_Round -3 12 on inside");
  EXPECT_TRUE(thing.type == JObjectType::Window_Round && thing.x == -3 && thing.y == 12 && thing.on &&
              thing.inside);
  for (const char* wrong : {"", "Lamp", "Lamp 3", "Lump 3 4", "Lamp 3 4 off"})
    EXPECT_THROW(PremadeThing().ReadText(wrong), std::invalid_argument) << wrong;
}

TEST(FilePaths, NoNameFromContentLeadsElsewhere) {
  EXPECT_TRUE(FilePaths::PremadeWorldPath("Two Hills").ends_with("/PremadeWorlds/Two Hills"));
  for (const char* name : {"", ".", "..", "../../../home/x/..", "a/b", "/", ".hidden"})
    EXPECT_THROW(FilePaths::PremadeWorldPath(name), std::runtime_error) << name;
}

TEST(ApplicationData, KeepsWhatWasCounted) {
  std::string name = (std::filesystem::temp_directory_path() / "visits-XXXXXX").string();
  const std::string folder = mkdtemp(name.data()), file = folder + "/application/visits.data";
  {
    ApplicationData visits(file);
    EXPECT_FALSE(visits.HasShownTutorial() || visits.CreatedWorldsCount() || visits.GetCounterValue("a"));
    visits.CountCreatedWorld();
    visits.SetHasShownTutorial();
    visits.IncrementCounter("a");
    visits.IncrementCounter("b");
    visits.IncrementCounter("a");
  }
  const ApplicationData visits(file);
  EXPECT_TRUE(visits.HasShownTutorial());
  EXPECT_EQ(visits.CreatedWorldsCount(), 1);
  EXPECT_EQ(visits.GetCounterValue("a"), 2);
  EXPECT_EQ(visits.GetCounterValue("b"), 1);
  std::filesystem::remove_all(folder);
}

TEST(MusicBeats, AreAnnouncedOnceEach) {
  MusicBeats music;  // four loops of eight beats
  std::vector<int> beats;
  music.OnBeat.Add([&](int beat) { beats.push_back(beat); });
  static constexpr int kBeat = 44100, kSong = 4 * 8 * kBeat;
  for (int sample = 0; sample < 17 * kBeat; sample += 735) music.Advance(sample % kSong, kSong);
  EXPECT_EQ(beats, (std::vector<int>{0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6, 7, 0}));
}

TEST(PackedFiles, HoldAFolderAndNothingOutsideOfIt) {
  std::string name = (std::filesystem::temp_directory_path() / "packed-XXXXXX").string();
  const std::string folder = mkdtemp(name.data());
  std::filesystem::create_directories(folder + "/world/r_1/sections");
  std::ofstream(folder + "/world/r_1/sections/s_0_0") << "jelly";
  std::ofstream(folder + "/world/notes.meta") << "not for others";
  engine::ByteWriter packed, evil;
  PackedFiles::Pack(folder + "/world", packed);
  engine::ByteReader reader(packed.bytes);
  PackedFiles::Unpack(folder + "/copy", reader);
  std::string there;
  std::ifstream(folder + "/copy/r_1/sections/s_0_0") >> there;
  EXPECT_EQ(there, "jelly");
  EXPECT_FALSE(std::filesystem::exists(folder + "/copy/notes.meta"));

  evil.Raw(int32_t{0});
  evil.Raw(int32_t{1});
  evil.Text("../evil");
  evil.Raw(int32_t{0});
  engine::ByteReader evilReader(evil.bytes);
  EXPECT_THROW(PackedFiles::Unpack(folder + "/copy", evilReader), engine::ContentError);
  EXPECT_FALSE(std::filesystem::exists(folder + "/evil"));
  std::filesystem::remove_all(folder);
}
