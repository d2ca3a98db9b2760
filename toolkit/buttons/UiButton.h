#pragma once
// A button in the scene, with a 3D collider. Whoever handles its screen's touches asks and tells it:
//   a new touch       if InterestedInTouch(touch): touch.Used = true, TakeTouch(touch), Press()
//   while it's down   UpdateOnButton(InterestedInTouch(touch, false))
//   lifted            on it: Release() and do what it is for; beside it: ReleaseOutside()
// It plays the clips "ButtonPressAnimation", "ButtonReleaseAnimation" ... of its Animation, if there are any.
#include "engine/animation/Animation.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/render/Renderer.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouch.h"

namespace Toolkit {

class UiButton : public MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void Setup() override;

  virtual void Press(bool playAnimation = false);
  virtual void Release(bool playAnimation = false);
  virtual void ReleaseOutside(bool playAnimation = false);
  virtual void Show(bool playAnimation = false);
  virtual void Hide(bool playAnimation = false);
  // Draws attention by "ButtonHintAnimation". False when it can't be touched, or does so already.
  virtual bool DoHint();
  virtual void OnIn();  // a finger that it holds came back onto it
  virtual void OnOut();
  // With a clip of their own in place of the usual ones.
  void Press(const char* clip);
  void Release(const char* clip);
  void ReleaseOutside(const char* clip) { Release(clip); }

  bool IsPressed() const { return isPressed; }
  bool IsVisible() const { return visible; }
  bool UpdateOnButton(bool on);  // true while it is hidden
  // Whether the touch is on it. No camera: the touch router's.
  bool InterestedInTouch(const STTouch& touch, bool ignoreIfHasOne = true,
                         const engine::Camera* camera = nullptr) const;
  void TakeTouch(STTouch& taken) { touch = &taken; }
  void ReleaseTouch() { touch = nullptr; }
  void UpdateTouch();  // lets go of one that was lifted
  bool Compare(const engine::Collider3D* collider) const { return ccCollider == collider; }
  void SetAnimation(const std::string& clip, float time);

 protected:
  void CrossFade(const char* clip);
  void SetPressed(bool pressed, bool playsOnLogicChange);

  float fadeLength = 0.2f;
  bool hideOnStart = false;
  float reach = 100;              // of touches, in world units
  bool useTabletScaling = false;  // smaller on squarish screens
  float tabletScaleAmount = 0.85f;
  // What content leaves out is found on the object, then below it.
  engine::Ref<engine::Collider3D> ccCollider;
  engine::Ref<engine::Animation> ccAnimation;
  engine::Ref<engine::Renderer> ccRenderer;
  engine::Ref<engine::SceneObject> ccSceneObject;
  engine::Ref<engine::SceneObject> graphicsTransform;

  bool visible = false, onButton = false, isPressed = false;
  bool animationsPlayOnLogicChange_ = false;  // OnIn and OnOut play clips
  engine::Ref<STTouch> touch;
};

}  // namespace Toolkit
