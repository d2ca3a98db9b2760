/*
 * Writes random gestures as script text. Play joins rounds, and a round is kReturn followed by one
 * call of Next. Next draws a kind of gesture, takes names or points for it from the lists below
 * and lets Drag, Tap and Wait put them into script lines. The draws share one generator, so a draw
 * added or left out changes what comes after it, even with the same seed.
 */
#pragma once
// A small child in the haunted house: drags, taps, hides, shouts, goes through doors, in no order at all. The
// same seed does the same.
#include <cstdio>
#include <random>
#include <string>

class RandomPlay {
 public:
  explicit RandomPlay(unsigned seed) : random_(seed) {}

  // Whoever has touched the home button comes back.
  static inline const std::string kReturn = "try tap Icon-Hushwick\ntry tap Preview(Clone)\n";

  // Some seconds of play, as steps of a script.
  std::string Next() {
    // Ten numbers are drawn: 2 and 8 share the doors and 9 falls to the default, so those two
    // kinds come twice as often as the others.
    switch (Below(10)) {
      case 0:
        return "try tap " + Point() + "\n" + Wait();
      case 1:
        return Drag("", "Ghost", Thing()) + "wait 1\n" + Tap(Person()) + Wait() + Wait();
      case 3:
        return Drag("", Thing(), "Ghost") + Wait();
      case 4:
        return Drag("2 ", Thing(), Point()) + Drag("", "Ghost", Point()) + Wait();
      case 5:
        return "try press Ghost\ntry press 2 " + Point() + "\ntry move Ghost 0.2\ntry lift\ntry move 2 " +
               Door() + " 0.3\ntry lift 2\n" + Wait();
      case 6:
        return Tap(Person()) + Tap(Person()) + Tap("Ghost") + Wait();
      case 7:
        return Tap(Thing()) + Wait();
      // Each room has some of the doors.
      case 2:
      case 8:
        return "try press Ghost\ntry move " + Door() + " 0.3\ntry move " + Door() + " 0.3\ntry move " +
               Door() + " 0.3\nwait 0.6\ntry lift\nwait 4\n";
      default:
        return Drag("", "Ghost", Point()) + Wait();
    }
  }
  std::string Play(double seconds) {
    std::string script;
    // A round counts as three seconds, whatever its waits add up to, and a started one is played:
    // 10 seconds make four rounds, 0 seconds an empty script.
    for (int i = 0; i < seconds / 3; ++i) script += kReturn + Next();
    return script;
  }

  unsigned Below(unsigned count) { return static_cast<unsigned>(random_()) % count; }

 private:
  template <size_t N>
  std::string Any(const char* const (&names)[N]) {
    // N comes from the list itself. A name that stands there twice is drawn twice as often.
    return names[Below(N)];
  }
  std::string Person() { return Any({"SitAudio", "SitAudio", "Snake"}); }
  std::string Door() {
    return Any({"Door", "0.03,0.5", "0.97,0.5", "DoorToBedRoom", "DoorToNursery", "DoorToLivingRoom",
                "DoorToKitchen", "DoorToToilet", "DoorToCloset"});
  }
  std::string Thing() {
    return Any({"Chest",
                "CeilingLamp",
                "Basket",
                "Wardrobe",
                "Barrel",
                "Bed",
                "BedLamp",
                "Plant",
                "CoatStand",
                "Cupboard",
                "Stove",
                "Basin",
                "Chair",
                "Sofa",
                "RecordPlayer",
                "FloorLamp",
                "ToyBox",
                "RockingHorse",
                "DollHouse",
                "Snake",
                "Bathtub",
                "ToiletSeat",
                "ChiliBowl(Clone)",
                "PlumBowl(Clone)",
                "Soda(Clone)"});
  }
  // Not on the home button.
  std::string Point() {
    char text[32];
    // x lies between 0.13 and 0.97, y between 0.02 and 0.97.
    double x = (Below(85) + 13) / 100.0, y = (Below(96) + 2) / 100.0;
    std::snprintf(text, sizeof text, "%.2f,%.2f", x, y);
    return text;
  }
  std::string Wait() { return "wait " + std::to_string(Below(25) / 10.0) + "\n"; }
  static std::string Tap(const std::string& what) { return "try tap " + what + "\nwait 0.3\n"; }
  // A finger's number brings its own space along, as in "2 ", because it is put right before the
  // name.
  static std::string Drag(const std::string& finger, const std::string& what, const std::string& to) {
    return "try press " + finger + what + "\nwait 0.1\ntry move " + finger + to +
           " 0.5\nwait 0.6\ntry lift " + finger + "\n";
  }
  std::mt19937 random_;
};
