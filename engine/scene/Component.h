#pragma once
// The base of all behaviour: what is attached to a scene object and called by the frame loop.
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/core/Type.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Component : public Object {
 public:
  ~Component() override;

  // The object that this component is attached to.
  SceneObject& Owner() const { return *owner_; }
  const std::string& OwnerName() const { return owner_->Name(); }

  bool Enabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  bool IsActiveAndEnabled() const;

  // Hooks. Overrides must be public. What a hook throws is logged and ends only that call.
  virtual void OnCreate() {}  // once, as soon as the object is active, before any start
  virtual void OnEnable() {}
  virtual void OnStart() {}  // once, before the first frame or step hook
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}  // after routines and animation, before drawing
  virtual void OnStep() {}       // before each physics step
  virtual void OnGui() {}        // the immediate GUI, several times a frame
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  virtual void OnPause(bool /*paused*/) {}
  virtual void OnFocus(bool /*focused*/) {}
  virtual void OnQuit() {}      // before anything is destroyed
  virtual void OnReset() {}     // authoring defaults, before content's values are applied
  virtual void OnLoaded() {}    // after content's values or a copy's were applied
  virtual void OnAnimated() {}  // a clip wrote a stored field
  virtual void OnParentChanged() {}
  virtual void OnChildrenChanged() {}  // one came, went to another parent or changed its place among them

  // Runs to its first wait before it returns. An object that isn't active starts none: an error is logged.
  Routine StartRoutine(Routine routine, const std::string& name = {});
  // Starts an operation that returns a routine, by its name.
  void StartRoutine(const char* operation, const struct Argument& argument);
  void StopRoutine(const std::string& name) { Routines::StopNamed(*this, name); }
  void StopRoutine(Routine& routine) { routine.Stop(); }
  void StopAllRoutines() { Routines::StopAll(*this); }

  // Calls later, on scaled time, also while the object is inactive; never after the component is destroyed.
  // With repeat above 0, again and again after so many seconds.
  void CallAfter(float seconds, Action action, const std::string& name = {}, float repeat = 0);
  void CallAfter(float seconds, const std::string& operation, float repeat = 0);
  void CancelCalls(const std::string& name = {});  // all of them without a name
  bool IsCallPending(const std::string& name = {}) const;

  // Short cuts to the object's own.
  template <class T>
  Ref<T> Get() const {
    return owner_->Get<T>();
  }
  template <class T>
  Ref<T> GetBelow(Inactive inactive = Inactive::kSkip) const {
    return owner_->GetBelow<T>(inactive);
  }
  template <class T>
  Ref<T> GetAbove(Inactive inactive = Inactive::kSkip) const {
    return owner_->GetAbove<T>(inactive);
  }
  template <class T>
  std::vector<Ref<T>> GetAllBelow(Inactive inactive = Inactive::kSkip) const {
    return owner_->GetAllBelow<T>(inactive);
  }

 private:
  friend class SceneObject;
  friend class World;
  friend class HookList;
  SceneObject* owner_ = nullptr;
  bool enabled_ = true;
  bool created_ = false;  // OnCreate has run
  bool running_ = false;  // between OnEnable and OnDisable
  bool started_ = false;
  bool ended_ = false;   // OnDestroy has run
  bool doomed_ = false;  // to be destroyed apart from its object
  uint32_t hookSlots_[4] = {0, 0, 0, 0};
};

}  // namespace engine
