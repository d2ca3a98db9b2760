// What the house keeps, and when it gives a trophy.
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "modules/Creakhall/game/Tracking.h"
#include "modules/Creakhall/saves/ApplicationDataManager.h"
#include "tests/app/road/Play.h"
#include "toolkit/visit/Visit.h"

using namespace Creakhall;
using Deed = Achievements::AchievementsList;

namespace {

// Checks what survives from one visit to the next, after a crash, on a full disk and with a broken
// file, and which deeds earn a trophy. Data() is the one manager shared by all, and NextVisit ends
// the visit so that the next call to Data() has to load again. Start also sets the folders anew,
// which stands for a new start of the app. Tests that look at stored things therefore save, end
// the visit and then ask Data() afresh instead of keeping an older reference.
struct HouseSave : testing::Test {
  HouseSave() {
    // Tests run in one process share the folder's name, so what an earlier one saved has to go
    // before Start can read it.
    std::filesystem::remove_all(folder);
    Start();
  }
  void Start() const {
    engine::Application::SetFolders(folder, folder);
    NextVisit();
  }
  // Ends the visit here, so the next test doesn't meet data still held in memory.
  ~HouseSave() override { NextVisit(); }
  static void NextVisit() { Toolkit::Visit::End(); }
  static ApplicationDataManager& Data() { return ApplicationDataManager::Instance(); }
  // The process number keeps test runs at the same time out of each other's folder. It is set
  // before the constructor's body runs, which already needs it.
  const std::string folder = testing::TempDir() + "creakhall-saves-" + std::to_string(getpid());
};

}  // namespace

TEST_F(HouseSave, AllComesBackInTheNextVisit) {
  EXPECT_EQ(Data().GetRoomSaveData<LabSaveData>().GetLastAppliedMix().ToString(), "Cyan, Cyan")
      << "the first visit";
  // One of the two saved mixes and the flask are left empty on purpose: an empty mix must come
  // back as an empty one and keep its place, so the list still has two.
  Data().GetRoomSaveData<LabSaveData>().UpdateMixesInfo(LabMix::FromString("Pink, Eye"), {},
                                                        {LabMix::FromString("Salt"), {}});
  Data().GetRoomSaveData<TopFloorSaveData>().GetInfo(MagicObjectType::TeaMachine)->isFinished = true;
  Data().GetCharacterData().GrubwinTransformations = 7;
  Achievements::SetAchievementCompleted(Deed::toySpitt);
  Achievements::CheckBlobUsage(Achievements::BlobType::M, true, false);
  Data().SaveData();
  NextVisit();
  const LabSaveData& lab = Data().GetRoomSaveData<LabSaveData>();
  EXPECT_EQ(lab.GetLastAppliedMix().ToString(), "Pink, Eye");
  EXPECT_TRUE(lab.GetFlaskMix().IsEmpty());
  ASSERT_EQ(lab.GetSavedMixes().size(), 2u);
  EXPECT_EQ(lab.GetSavedMixes()[0].ToString(), "Salt");
  EXPECT_TRUE(Data().GetRoomSaveData<TopFloorSaveData>().GetInfo(MagicObjectType::TeaMachine)->isFinished);
  // A neighbour that wasn't touched shows that the mark came back for the right object and not for
  // all of them.
  EXPECT_FALSE(Data().GetRoomSaveData<TopFloorSaveData>().GetInfo(MagicObjectType::Cube)->isFinished);
  EXPECT_EQ(Data().GetCharacterData().GrubwinTransformations, 7);
  EXPECT_TRUE(Achievements::IsAchievementCompleted(Deed::toySpitt));
  EXPECT_TRUE(Data().GetCharacterData().BlobUsage(Achievements::BlobType::M).isEyePoked);
}

TEST_F(HouseSave, ATrophyOutlivesACrash) {
  Achievements::SetAchievementCompleted(Deed::puzzleTea);
  // Nothing called SaveData before this, so the trophy must have been stored at the moment it was
  // given.
  NextVisit();
  EXPECT_TRUE(Achievements::IsAchievementCompleted(Deed::puzzleTea));
}

TEST_F(HouseSave, ParentsCanLetItStartOverOnce) {
  Achievements::SetAchievementCompleted(Deed::burpIo);
  Data().GetCharacterData().GrubwinTransformations = 3;
  Data().SaveData();
  // The wish is a preference that the next visit reads. It takes the deeds and leaves the rest of
  // the character's data, here the 3 transformations.
  engine::Preferences::SetInt("creakhall_delete_quorvel_progress", 1);
  engine::Preferences::Save();
  NextVisit();
  EXPECT_FALSE(Achievements::IsAchievementCompleted(Deed::burpIo));
  EXPECT_EQ(Data().GetCharacterData().GrubwinTransformations, 3);
  Start();  // after a crash: neither the old deeds nor the wish are back
  EXPECT_FALSE(Achievements::IsAchievementCompleted(Deed::burpIo));
  // A wish that stayed at 1 would erase the new deeds at every start.
  EXPECT_EQ(engine::Preferences::GetInt("creakhall_delete_quorvel_progress"), 0);
}

TEST_F(HouseSave, OnAFullDiskItStartsOverOnceToo) {
  constexpr const char* kWish = "creakhall_delete_quorvel_progress";
  // Reads the file itself, as the preferences in memory can already differ from what is on the
  // disk. A missing file counts as empty.
  const auto stored = [&] { return engine::Files::Read(folder + "/preferences.json").value_or(""); };
  Achievements::SetAchievementCompleted(Deed::burpIo);
  Data().SaveData();
  engine::Preferences::SetInt(kWish, 1);
  engine::Preferences::Save();
  // The disk gets full after the deed and the wish were stored, so both are there to be read but
  // neither can be overwritten.
  engine::Device::Set("disk", "0");
  NextVisit();
  EXPECT_FALSE(Achievements::IsAchievementCompleted(Deed::burpIo));
  Achievements::SetAchievementCompleted(Deed::toySpitt);
  // This can't reach the disk. The deed has to last into the next visit from memory, and the wish
  // still in the file must not be carried out again.
  Data().SaveData();
  NextVisit();
  EXPECT_TRUE(Achievements::IsAchievementCompleted(Deed::toySpitt)) << "it was erased again";
  // The quote belongs to the search: it closes the name in the file, so the wish is found with its
  // value 1.
  EXPECT_NE(stored().find(std::string(kWish) + "\": 1"), std::string::npos)
      << "the old deeds are still there";
  engine::Device::Set("disk", "10G");
  // Once there is room again, going to the background and back has to be enough to store what was
  // held up. Start then shows what the disk really has.
  engine::Application::SetPaused(true);
  engine::Application::SetPaused(false);
  Start();  // after a crash
  EXPECT_TRUE(Achievements::IsAchievementCompleted(Deed::toySpitt));
  EXPECT_FALSE(Achievements::IsAchievementCompleted(Deed::burpIo));
}

TEST_F(HouseSave, AFileThatMakesNoSenseBeginsAnew) {
  // The third number is a count that can't be right: a huge one, 5 where four numbers follow, and
  // a negative one. Each must be noticed before memory is taken or read for it.
  for (int32_t count : {1000000, 5, -3}) {
    Toolkit::DataManager::WriteFile(ApplicationDataManager::FilePath(), [&](engine::ByteWriter& writer) {
      for (int32_t value : {1, 0, count, 2, 7, 7, 7}) writer.Raw(value);
    });
    NextVisit();
    EXPECT_EQ(Data().GetRoomSaveData<LabSaveData>().GetLastAppliedMix().ToString(), "Cyan, Cyan") << count;
    // As on a first visit, the list has an entry for each of the 12 deeds.
    EXPECT_EQ(Data().GetCharacterData().achievementDataList.size(), 12u) << count;
  }
}

TEST(HouseWithoutRoom, DoorsLeadOnWhereNothingCanBeKept) {
  Play play;
  play.Prefer();
  // A plain file stands where the folder belongs, so nothing can be created beneath it, whoever
  // runs the test.
  engine::Files::Write(play.Folder() + "/data/files/application", "a file where the folder should be");
  const std::string log = play.Run(
      "expect 12 selected icon Creakhall\nwait 1.5\ntap 0.6,0.8\nwait 5.5\n"
      "press 0.9,0.2\nmove 0.1,0.2 0.5\nwait 0.1\nlift\nwait 0.5\n"
      "tap Kitchen Door/Hinge/Leaf\nwait 1.5\ntap Kitchen Door/Way\nwait 3.5\ndump corridor.txt",
      "--set link=vornalet://open?navigateto=menu/creakhall");
  EXPECT_EQ(play.exitCode, 0) << log;
  // The failure must be told in the log and go no further: no exception, a normal end, and the pot
  // in the corridor shows that the door still opened.
  EXPECT_NE(log.find("application.data can't be saved now"), log.npos) << log;
  EXPECT_EQ(log.find("exception: "), log.npos) << log;
  EXPECT_NE(play.ReadFile("corridor.txt").find("StewPot"), std::string::npos);
}

TEST_F(HouseSave, DeedsOfSeveralSteps) {
  // Each puzzle is tried one step before its end and at its end, 4 and 5 for the cube, 5 and 6 for
  // the fruit. The first row names the tuple's type, so the others can be plain braces.
  for (auto [object, step, deed, done] : {std::tuple(MagicObjectType::Cube, 4, Deed::puzzleCube, false),
                                          {MagicObjectType::Cube, 5, Deed::puzzleCube, true},
                                          {MagicObjectType::FruitPot, 5, Deed::puzzleFruit, false},
                                          {MagicObjectType::FruitPot, 6, Deed::puzzleFruit, true}}) {
    Achievements::CheckPuzzleCompletion(object, step);
    EXPECT_EQ(Achievements::IsAchievementCompleted(deed), done) << step;
  }
  using Blob = Achievements::BlobType;
  // The trophy needs both things done to all three blobs. After five of the six it must still be
  // missing.
  for (Blob blob : {Blob::L, Blob::M, Blob::R}) Achievements::CheckBlobUsage(blob, true, false);
  for (Blob blob : {Blob::L, Blob::M}) Achievements::CheckBlobUsage(blob, false, true);
  EXPECT_FALSE(Achievements::IsAchievementCompleted(Deed::blobMania));
  Achievements::CheckBlobUsage(Blob::R, false, true);
  EXPECT_TRUE(Achievements::IsAchievementCompleted(Deed::blobMania));
  // The flag is looked at before each deed, so it must not come early. Deeds already done above
  // are given again, which changes nothing, but the last of the list must not be among them.
  for (int i = 0; i < Achievements::TOTAL_ACHIEVEMENTS_COUNT; ++i) {
    EXPECT_FALSE(Data().GetCharacterData().AreAllAchievementsCompleted);
    Achievements::SetAchievementCompleted(static_cast<Deed>(i));
  }
  EXPECT_TRUE(Data().GetCharacterData().AreAllAchievementsCompleted);
}

// The first screen is seen from 0 to 3 and from 10 to 12, which makes 5 seconds, and the second
// from 3 to 10, which makes 7. Screens count from 0 in the calls and from 1 in the names. The last
// stretch is closed by leaving the room.
TEST(HouseTracking, PutsAVisitTogetherWhenTheRoomIsLeft) {
  const int64_t start = 1'700'000'000'000;
  auto at = [](int seconds) { engine::Clock::SetStart(start + seconds * 1000); };
  at(0);
  Tracking::OnEnterRoom("Kitchen");
  Tracking::CatchTouches("Pear");
  Tracking::CatchTouches("Pear");
  at(3);
  Tracking::OnUserChangesScreens(1);
  at(10);
  Tracking::OnUserChangesScreens(0);
  at(12);
  Tracking::OnExitRoom();
  // The clock is shared by all tests, so it goes back to the real time before anything is checked.
  engine::Clock::UseSystem();
  const std::map<std::string, std::string> wanted{{"Location Name", "Kitchen"},
                                                  {"Duration", "12"},
                                                  {"Screen 1 Duration", "5"},
                                                  {"Screen 2 Duration", "7"},
                                                  {"Pear", "2"}};
  EXPECT_EQ(Tracking::Parameters(), wanted);
}
