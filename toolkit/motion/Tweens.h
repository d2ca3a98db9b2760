#pragma once
// Motions that code starts on an object and may stop by name:
//
//   Tweens::Of(door).Move({"door", 1.2f, 0, Easing::kSine, EaseSide::kInOut}, {0, 0, 2});
//   Tweens::Of(Owner()).Run({.name = "fade"}, {this, [this](float share) { SetAlpha(share); }});
//
// They wait while their object is inactive and end with it. One that changes nothing is a timer.
//
// A routine that moves something by itself waits for it:
//
//   co_await OverTime(0.5f, [this](float share) { SetAlpha(1 - share); });
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/animation/Easing.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "engine/scene/Component.h"

namespace Toolkit {

struct Tween {
  std::string name;
  float seconds = 1, delay = 0;
  engine::Easing easing = engine::Easing::kExponential;
  engine::EaseSide side = engine::EaseSide::kOut;
  engine::Action completed = nullptr, started = nullptr;
  bool loop = false;
  bool unscaled = false;  // also moves while the game is paused
  engine::Curve curve{};  // in place of the easing: the share over a time from 0 to 1; it ends with 1
};

class Tweens final : public engine::Component {
 public:
  using Update = engine::Delegate<void(float)>;  // gets the eased share, 0 to 1

  static Tweens& Of(engine::SceneObject& object) { return *object.GetOrAdd<Tweens>(); }
  void Run(Tween tween, Update update = nullptr);
  void Stop(const std::string& name);
  void StopAll();
  bool IsRunning(const std::string& name) const;
  void OnFrame() override;

  // In the space of the object above.
  void Move(Tween tween, const engine::Vector3& position);
  void Scale(Tween tween, const engine::Vector3& scale);
  void Turn(Tween tween, const engine::Vector3& degrees);
  // Out by so much, and swinging back.
  void Punch(Tween tween, const engine::Vector3& way);

 private:
  struct Running {
    Tween tween;
    Update update;
    float time = 0;
    bool begun = false, over = false;
  };
  static void Step(Running& running);
  std::vector<std::shared_ptr<Running>> running_;
};

// Calls update(share) at once and in every frame, evenly from 0 to exactly 1.
template <class F>
engine::Wait OverTime(float seconds, F update) {
  return engine::While([seconds, update, time = -1.f]() mutable {
    time = time < 0 ? 0 : time + engine::Time::DeltaTime();
    bool goesOn = time < seconds;
    update(goesOn ? time / seconds : 1.f);
    return goesOn;
  });
}

}  // namespace Toolkit
