// Somebody is scared out of a room, and the ghost follows wherever he runs.
#include <gtest/gtest.h>

#include <cstdlib>

#include "tests/modules/Hushwick/play/House.h"

namespace {

struct ChaseTest : testing::Test {
  House play;
  std::string script = House::kMenu + House::kIn, log, way;

  // Plays it all again, which comes out the same, and a step more.
  void GoOn(const std::string& step) {
    script += step;
    log = play.Run(script, "--size 640x360");
    ASSERT_EQ(play.exitCode, 0) << log;
    ASSERT_EQ(log.find("exception: "), log.npos) << log;
  }
  // What the last line with these words says after them.
  std::string Last(const std::string& words) const {
    size_t at = log.rfind(words);
    return at == log.npos ? std::string()
                          : log.substr(at + words.size(), log.find('\n', at) - at - words.size());
  }
  static std::string Way(const std::string& room, const std::string& to) {
    const char *left = "0.02,0.5", *right = "0.98,0.5";
    if (room == "Closet") return right;
    if (room.starts_with("Hallway"))
      return to == "StairsWest" ? left : to == "StairsEast" ? right : "DoorTo" + to + "/Glow";
    if (room == "StairsWest") return to == "HallwayNorth" ? left : right;
    if (room == "StairsEast") return to == "HallwayNorth" ? right : left;
    return "Door/Glow";
  }
  static bool IsCorridor(const std::string& room) {
    return room.starts_with("Hallway") || room.starts_with("Stairs");
  }
  static std::string Hideout(const std::string& room) {
    return room == "Nursery"   ? "ToyBox"
           : room == "BedRoom" ? "Wardrobe"
           : room == "Toilet"  ? "Bathtub"
           : room == "Kitchen" ? "Cupboard"
                               : "Basket";
  }
  static std::string Drag(const std::string& place) {
    return "try press Ghost\nwait 0.2\ntry move " + place + " 0.5\nwait 0.2\ntry lift\n";
  }
};

// Each step plays everything before it, too. To the third room, where he has had enough: ROOMS=3
// hushwick_play_tests
TEST_F(ChaseTest, HeWhoIsFollowedComesToAnotherRoomAndLeavesTheHouseFromTheThird) {
  const char* setting = std::getenv("ROOMS");
  int rooms = setting ? std::atoi(setting) : 1;
  GoOn(Drag("DoorToNursery") + "wait 8\n");
  std::string room = "Nursery", runs;
  for (int step = 0; step < 40 && rooms > 0; ++step) {
    size_t before = log.rfind(" runs to ");
    if (runs.empty()) {
      GoOn(Drag(Hideout(room)) + "wait 1\ntry tap SitAudio\nwait 3.5\n");
    } else {
      room = runs;
      // In a corridor he may stop to pant: who passes him then has lost him.
      GoOn(Drag(way) + (IsCorridor(room) ? "wait 9\n" : "wait 3\n"));
      if (!IsCorridor(room)) --rooms;
    }
    runs = log.rfind(" runs to ") == before ? "" : Last(" runs to ");
    if (!runs.empty()) way = Way(room, runs);
    ASSERT_EQ(log.find("victim start"), log.rfind("victim start")) << "it is still the same one in " << room;
  }
  EXPECT_EQ(rooms, 0);
  size_t gone = log.find("has had enough");
  EXPECT_EQ(gone != log.npos, setting && std::atoi(setting) == 3);
  if (gone == log.npos) return;
  GoOn("wait 30\n");
  EXPECT_NE(log.find("victim start", gone), log.npos) << "somebody else comes";
}

}  // namespace
