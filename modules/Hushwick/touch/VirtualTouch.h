#pragma once
// The house's own fingers. Each frame every touch first goes to all tests, which leave marks on it (the
// nearest circle, the frontmost depth), and then to all callbacks, of which only the one that matches the
// marks takes it.
#include "engine/core/Event.h"
#include "engine/input/Input.h"
#include "engine/scene/Component.h"

namespace Hushwick {

struct VTouch {
  engine::Vector3 position;  // pixels
  engine::Vector2 deltaPosition;
  float deltaTime = 0;
  engine::TouchPhase phase = engine::TouchPhase::kCancelled;
  int touchIndex = -1;
  float testDepth, testDistSqr, testHeight;
  bool touchOverridden = false;  // somebody who goes first has taken it
  VTouch();
  bool Ends() const { return phase == engine::TouchPhase::kEnded || phase == engine::TouchPhase::kCancelled; }
};

class VirtualTouch : public engine::Component {
 public:
  using Input = engine::Event<VTouch*>;
  static engine::Ref<VirtualTouch> VTHandler() { return handler_; }
  static void AddDelegates(const engine::Delegate<void(VTouch*)>& test,
                           const engine::Delegate<void(VTouch*)>& callback);
  static void RemoveDelegates(const engine::Delegate<void(VTouch*)>& test,
                              const engine::Delegate<void(VTouch*)>& callback);
  static void ClearDelegates();
  static bool HasTouchIndex(int index);
  static inline bool inputBusy = false;  // then only fingers that lift are told of

  void OnCreate() override;
  void OnFrame() override;

 private:
  static void Tell(const Input& who);
  static inline engine::Ref<VirtualTouch> handler_;
  static inline std::vector<VTouch> touches_;
  static inline Input tests_, callbacks_;
};

}  // namespace Hushwick
