#pragma once
// Eyes that open here and there in the jelly, look at fingers, grow sleepy and close again.
#include <array>
#include <optional>
#include <vector>

#include "modules/Jiggum/jellies/JellyManager.h"
#include "modules/Jiggum/view/JellyPainter.h"

namespace Jiggum {

class JellyEyes {
 public:
  static constexpr size_t kMost = 4;
  // What is seen of the world, and the finger on it.
  struct Sight {
    engine::Rect view;
    engine::Vector2 finger;
    bool touched = false;
    std::array<std::optional<engine::Vector2>, 3> characters;  // those that are seen
  };
  void Tick(float seconds, const Sight& sight, const JellyManager& jellies);
  void Wake(Cell cell);                     // somebody touched it
  void FollowCharacter(Cell cell, int id);  // it opens there, and looks after somebody
  void Remove(Cell cell);
  void Paint(JellyPainter& painter) const;
  // One that sits on something else.
  static void PaintEye(JellyPainter& painter, engine::Vector2 middle, engine::Vector2 look, float open);

 private:
  enum class State {
    WakingUp,
    Idle,
    FollowingFinger,
    Nervous,
    Suspicious,
    Sleepy,
    FallingAsleep,
    Asleep,
    FollowCharacter
  };
  struct Eye {
    Cell cell;
    State state = State::WakingUp;
    float timer = 0.5f, blinkTimer = 1.5f, open = 0, sinceTouch = 0, age = 0;
    engine::Vector2 look;
    size_t followCharacterId = 0;
  };
  Eye& EyeAt(Cell cell);  // a new one where there is none
  void Enter(Eye& eye, State state) const;
  State Next(const Eye& eye) const;
  void Live(Eye& eye, float seconds, const Sight& sight) const;
  std::vector<Eye> eyes_;
  float appearTimer_ = 1;
};

}  // namespace Jiggum
