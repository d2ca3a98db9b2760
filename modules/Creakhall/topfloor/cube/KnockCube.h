#pragma once
// The last of the cubes gets messages: beeps in a rhythm. Then a door opens in it, and the child knocks the
// answer.
#include "modules/Creakhall/topfloor/cube/Cube.h"

namespace Creakhall {

// When beeps or knocks came, in seconds.
struct Message {
  std::vector<float> timeStamps;
  void Fields(engine::FieldVisitor& f) { f("timeStamps", timeStamps); }
  bool HasPattern(const Message& other) const;  // its last ones have the other's rhythm
  bool IsSimilarTo(const Message& other) const { return timeStamps.size() == other.timeStamps.size(); }
};

class TopFloorKnockCube : public TopFloorCubePuzzleBase {
 public:
  enum class State { Charging, Playback, PlayerKnocking, Deciding, Decided, Opening };
  void Fields(engine::FieldVisitor& f) override {
    TopFloorCubePuzzleBase::Fields(f);
    f("messages", messages), f("graphicsPivot", graphicsPivot), f("door", door), f("antenna", antenna),
        f("ball", ball), f("lid", lid);
  }
  void OnActivated() override;
  void ActiveTick() override;
  bool IsCompleted() const override { return state_ == State::Opening && time_ > 1.3f; }
  void OnTouchStart(STTouch& touch) override;

 private:
  void Go(State state);
  void Beep();
  void Decide();
  void Open();
  void Move(float seconds);
  const Message& Current() const { return messages.at(answered_); }
  std::vector<Message> messages;
  engine::Ref<engine::SceneObject> graphicsPivot, door, antenna, ball, lid;
  engine::Curve knock_{"0:0 0.05:-0.1 0.14:0.07 0.25:0"}, doorSwing_{"0:0 0.06:-24 0.2:9 0.35:0"},
      pulse_{"0:0 0.05:0.9 0.3:0"};
  State state_ = State::Charging;
  Message answer_;
  size_t answered_ = 0, beeps_ = 0;
  bool correct_ = false;
  float time_ = 0, sinceKnock_ = 10, sinceBeep_ = 10, doorShown_ = 0, antennaShown_ = 0;
  AudioManager::Source source_;
};

}  // namespace Creakhall
