// What new worlds begin with, and what is remembered from one to the next.
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/device/Application.h"
#include "modules/Jiggum/characters/JCharacter.h"
#include "modules/Jiggum/objects/JellyObject.h"
#include "modules/Jiggum/saves/ApplicationData.h"
#include "modules/Jiggum/saves/FilePaths.h"
#include "modules/Jiggum/saves/PackedFiles.h"
#include "modules/Jiggum/title/MusicBeats.h"
#include "modules/Jiggum/world/PremadeWorld.h"
#include "tests/engine/scene/SetField.h"

using namespace Jiggum;

TEST(PremadeThing, IsReadFromALine) {
  PremadeThing thing;
  // A line holds the type, x and y, and then the words for what is set. A word left out means no.
  thing.ReadText("Window_Round -3 12 on inside");
  EXPECT_TRUE(thing.type == JObjectType::Window_Round && thing.x == -3 && thing.y == 12 && thing.on &&
              thing.inside);
  // In turn: nothing at all, no place, no y, a type that doesn't exist, and a word that isn't
  // known. A thing that is off is written without "on", not with "off".
  for (const char* wrong : {"", "Lamp", "Lamp 3", "Lump 3 4", "Lamp 3 4 off"})
    EXPECT_THROW(PremadeThing().ReadText(wrong), std::invalid_argument) << wrong;
}

TEST(FilePaths, NoNameFromContentLeadsElsewhere) {
  EXPECT_TRUE(FilePaths::PremadeWorldPath("Two Hills").ends_with("/PremadeWorlds/Two Hills"));
  // A name has to be one plain folder name: empty ones, those with a slash and those that begin
  // with a dot are all refused by throwing.
  for (const char* name : {"", ".", "..", "../../../home/x/..", "a/b", "/", ".hidden"})
    EXPECT_THROW(FilePaths::PremadeWorldPath(name), std::runtime_error) << name;
}

// The name leaves just enough letters for the world's own files.
TEST(PremadeWorld, LeavesNothingHalfWhenItsStampIsRefused) {
  // mkdtemp writes the letters it chose over the X's, so it needs a string of its own that may be
  // changed.
  std::string name = (std::filesystem::temp_directory_path() / "ready-XXXXXX").string();
  const std::string folder = mkdtemp(name.data());
  engine::Application::SetFolders(folder, folder);
  PremadeWorld ready;
  SetField(ready, "m_Rows", std::vector<std::string>{"ggg"});
  // A file name can have 255 bytes on the usual file systems. With 244 letters, ".new-folder" adds
  // 11 and just fits, so the folder can be begun and the failure comes later, at the stamp. That
  // is the moment when something half done could be left behind.
  for (const auto& [length, isKept] : {std::pair(20, true), {244, false}}) {
    const std::string world(static_cast<size_t>(length), 'x');
    SetField(ready, "m_Name", world);
    // Must not throw even when the stamp is refused; whether it worked is seen from the files
    // alone.
    ready.Install();
    const std::string path = FilePaths::PremadeWorldPath(world);
    EXPECT_EQ(std::filesystem::exists(path), isKept);
    EXPECT_EQ(std::filesystem::exists(path + ".txt"), isKept);
    EXPECT_FALSE(std::filesystem::exists(path + ".new-folder"));
  }
  // The folders are set for the whole process, so they are put back before other tests run and
  // before this one's folder is removed.
  engine::Application::Reset();
  std::filesystem::remove_all(folder);
}

TEST(ApplicationData, KeepsWhatWasCounted) {
  std::string name = (std::filesystem::temp_directory_path() / "visits-XXXXXX").string();
  // The folder "application" doesn't exist yet; ApplicationData has to make it.
  const std::string folder = mkdtemp(name.data()), file = folder + "/application/visits.data";
  {
    // This object is gone before the file is opened again, so the second one can know the counts
    // from the file alone.
    ApplicationData visits(file);
    // A counter that was never raised reads as 0 rather than failing.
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

// Worlds of all versions are opened; what one lacked is as in a new world.
TEST(Records, OfOldWorldsAreRead) {
  // Version 1 has three floats, 12 bytes. Version 2 puts an id before them and a realm after them,
  // which makes 20. Version 5 adds one byte and a cell of two numbers: 20 + 1 + 8 = 29.
  for (const auto& [version, size] : {std::pair(1, 12u), {2, 20u}, {4, 20u}, {5, 29u}, {7, 29u}}) {
    std::string bytes(size, '\0');
    const float place[] = {1.5f, 3, -1};
    const int32_t id = QUIB, realm = 2, platform[] = {-7, 1};
    const size_t start = version > 1 ? 4 : 0;
    std::memcpy(bytes.data() + start, place, sizeof place);
    if (version > 1) std::memcpy(bytes.data(), &id, 4), std::memcpy(bytes.data() + 16, &realm, 4);
    // The cell follows the single byte directly, at 21, which is no address for an int32_t; hence
    // the memcpy.
    if (version > 4) bytes[20] = 1, std::memcpy(bytes.data() + 21, platform, 8);
    engine::ByteReader reader(bytes);
    JCharacter read;
    Toolkit::LoadingFile(reader, version)(read);
    // Nothing may be left over: a record read too short would shift all that follows it in a real
    // file.
    EXPECT_EQ(reader.Left(), 0u) << version;
    EXPECT_EQ(read.Position, engine::Vector2(1.5f, 3)) << version;
    EXPECT_EQ(read.HorizontalDirection, -1) << version;
    // Version 1 knew neither id nor realm, so they come out as PEMBIT and 1, as in a new
    // character.
    EXPECT_EQ(read.CharacterID, version > 1 ? QUIB : PEMBIT) << version;
    EXPECT_EQ(read.CurrentRealm, version > 1 ? 2 : 1) << version;
    EXPECT_EQ(read.MovingObjectPosition, (version > 4 ? Cell{-7, 1} : Cell())) << version;
  }
  for (int32_t version = 1; version <= 4; ++version) {
    engine::ByteWriter w;
    // A thing carries its version as its own first number, so LoadingFile is given none here,
    // unlike for the characters above.
    w.Raw(version), w.Raw(static_cast<int32_t>(JObjectType::Lamp));
    // Up to version 2 the place is kept as floats, from 3 on as whole numbers. Both have to give
    // the cell (-3, 7).
    if (version < 3)
      w.Raw(-3.0f), w.Raw(7.0f);
    else
      w.Raw(int32_t{-3}), w.Raw(int32_t{7});
    // Version 1 doesn't say whether a lamp is on, and it is then read as off.
    if (version > 1) w.Byte(1);
    engine::ByteReader reader(w.bytes);
    JellyObject::Record lamp;
    Toolkit::LoadingFile{reader}(lamp);
    EXPECT_EQ(reader.Left(), 0u) << version;
    EXPECT_TRUE(lamp.at == (Cell{-3, 7}) && lamp.on == (version > 1)) << version;
  }
}

TEST(MusicBeats, AreAnnouncedOnceEach) {
  MusicBeats music;  // four loops of eight beats
  std::vector<int> beats;
  music.OnBeat.Add([&](int beat) { beats.push_back(beat); });
  static constexpr int kBeat = 44100, kSong = 4 * 8 * kBeat;
  // Steps of 735 samples make 60 to a beat, yet each beat may be announced just once. The 17 beats
  // played stay within the song's 32, and the numbers begin anew after 7, so the last one, beat
  // 16, is announced as 0.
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
  // Nobody has made the folder "copy"; Unpack does so itself.
  PackedFiles::Unpack(folder + "/copy", reader);
  std::string there;
  std::ifstream(folder + "/copy/r_1/sections/s_0_0") >> there;
  EXPECT_EQ(there, "jelly");
  EXPECT_FALSE(std::filesystem::exists(folder + "/copy/notes.meta"));

  evil.Raw(int32_t{0});
  evil.Raw(int32_t{1});
  // Written by hand, as Pack wouldn't do it: from "copy" this name leads up to folder + "/evil",
  // the very path that is looked at below.
  evil.Text("../evil");
  evil.Raw(int32_t{0});
  engine::ByteReader evilReader(evil.bytes);
  EXPECT_THROW(PackedFiles::Unpack(folder + "/copy", evilReader), engine::ContentError);
  EXPECT_FALSE(std::filesystem::exists(folder + "/evil"));
  std::filesystem::remove_all(folder);
}
