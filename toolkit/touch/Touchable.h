#pragma once
// What takes one finger at a time. The router asks those with a higher priority first.
//
//   class Lever : public Touchable {
//     void OnTouchStart(STTouch& touch) override { ... }     // it was wanted: see Wants()
//     void OnTouchUpdate(STTouch& touch) override { ... }    // every frame, its first one too
//     void OnTouchEnd(STTouch& touch) override { if (touch.Tapped()) ... }
//   };
//
// A finger that pulls a thing out of a box goes on with the thing: box.HandOn(thing).
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/render/Camera.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Toolkit {

class Touchable : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;  // lets go, as if the finger was withdrawn

  const engine::Ref<STTouch>& GetTouch() const { return touch_; }  // none while it isn't touched
  bool IsTouched() const { return touch_.Alive(); }
  // Where its finger is in the world, at the depth of this object.
  engine::Vector3 TouchPosition() const { return PositionOf(*touch_); }
  engine::Vector3 PositionOf(const STTouch& touch) const;

  // Takes a finger that is down already.
  void Take(STTouch& touch);
  // Gives its finger to another one, who starts with it at once. Nothing while it has none.
  void HandOn(Touchable& other);
  void LetGo();

  // For what isn't worth a class. The touch is withdrawn when its state is Cancel.
  engine::Event<Touchable*, STTouch*> touchStarted, touchMoved, touchEnded;

  int priority = 0;
  engine::Ref<engine::Camera> camera;  // none: the router's

 protected:
  // Whether it wants a finger that has just come down: here, when it is on one of the colliders below.
  virtual bool Wants(const STTouch& touch) const;
  virtual void OnTouchStart(STTouch&) {}
  virtual void OnTouchUpdate(STTouch&) {}
  virtual void OnTouchEnd(STTouch&) {}

 private:
  void OnTouch(const TouchList& touches);
  void Register();
  void End(STTouch& touch);
  engine::Ref<STTouch> touch_;
  bool started_ = false;
};

// Whether the touch is on one of the colliders of the object and of everything below it, flat or solid ones,
// or at most so far beside flat ones.
bool IsOnColliders(const engine::SceneObject& object, const STTouch& touch,
                   const engine::Camera* camera = nullptr, float margin = 0);

}  // namespace Toolkit
