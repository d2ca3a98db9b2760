#pragma once
// What a child does during a visit to a room: counted while it is there, put together when it leaves. Nothing
// is sent or stored.
#include <map>
#include <string>
#include <utility>
#include <vector>

namespace Creakhall {

class Tracking {
 public:
  using Pairs = std::vector<std::pair<std::string, std::string>>;
  static void SendEvent(const std::string& eventName, const Pairs& pairs = {});
  static void OnEnterRoom(const std::string& levelName);
  static void OnExitRoom();
  static const std::string& Location() { return visit_.levelName; }
  static void OnUserChangesScreens(int screenID) { visit_.screens.SwitchTo(screenID); }
  static void OnBasementTrackChange(int index) { visit_.tracks.SwitchTo(index); }
  static void OnMonsterWakeUp() { visit_.monsterWokeUp = true; }
  static void CatchTouches(const std::string& feature) { ++visit_.featureTouches[feature]; }

  // Of the latest event.
  static const std::map<std::string, std::string>& Parameters() { return parameters_; }

 private:
  // Of several things one is on: for how many seconds each?
  struct Turns {
    void SwitchTo(int next);
    void AddTo(Pairs& pairs, const std::string& what) const;
    std::map<int, double> seconds;
    int current = -1;  // none
    double since = 0;
  };
  struct Visit {
    std::string levelName;
    double enterTime = 0;
    Turns screens, tracks;
    std::map<std::string, int> featureTouches;
    bool monsterWokeUp = false;
  };
  static Visit visit_;
  static inline std::map<std::string, std::string> parameters_;
};

}  // namespace Creakhall
