#pragma once
// What all monsters of the house share: a body whose parts do one job each, and the way in which they look at
// somebody.
#include <limits>

#include "engine/animation/Curve.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Creakhall {

class Monster : public Toolkit::MasterBehaviour {};

template <class T>
class MonsterSubComponent : public Toolkit::SubComponent {
 public:
  void Init() override { monster = trans->Get<T>(); }
  engine::Ref<T> monster;
};

// Knows all that draws it.
template <class T>
class MonsterRenderer : public MonsterSubComponent<T> {
 public:
  void Init() override {
    MonsterSubComponent<T>::Init();
    if (!rendererGroupTransform) rendererGroupTransform = this->trans->FindBelow("geo_GRP");
    renderers_ = (rendererGroupTransform ? &*rendererGroupTransform : this->trans)
                     ->template GetAllBelow<engine::Renderer>();
  }
  engine::Bounds GetBounds() const {
    engine::Bounds bounds{this->trans->Position(), {}};
    for (size_t i = 0; i < renderers_.size(); ++i)
      i == 0 ? void(bounds = renderers_[i]->WorldBounds()) : bounds.Encapsulate(renderers_[i]->WorldBounds());
    return bounds;
  }
  engine::Ref<engine::SceneObject> rendererGroupTransform;

 protected:
  std::vector<engine::Ref<engine::Renderer>> renderers_;
};

// Remembers when a finger last came down on it, whoever else wants that finger. T has a monsterRenderer.
template <class T>
class MonsterToucher : public MonsterSubComponent<T> {
 public:
  void Setup() override {
    Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &MonsterToucher::OnTouch},
                                                       STTouchPriority::MONSTER);
  }
  double GetLastTouchTime() const { return lastTouchTime_; }

 private:
  void OnTouch(const Toolkit::TouchList& touches) {
    const Toolkit::STTouch* touch =
        Toolkit::RoradeVoriz::FilterTouch(touches, Toolkit::STTouchState::Press, {}, true);
    float distance;
    if (touch && this->monster->monsterRenderer.GetBounds().Raycast(touch->ToRay(), distance))
      lastTouchTime_ = engine::Time::Now();
  }
  double lastTouchTime_ = -std::numeric_limits<double>::infinity();
};

// Turns a head whose face is on the side of -z, unless it says otherwise, on top of what its clips do: they
// must set it anew in every frame.
class HeadTurner {
 public:
  void Fields(engine::FieldVisitor& f) {
    f("neckTransform", neckTransform), f("maxAngleRotation", maxAngleRotation), f("lookAtSpeed", lookAtSpeed);
    f("facesAhead", facesAhead);
  }

 protected:
  void SetupTurner() { rest_ = look_ = neckTransform->LocalRotation(); }
  void Turn(const engine::Vector3& place, float weight);
  engine::Ref<engine::SceneObject> neckTransform;
  float maxAngleRotation = 40, lookAtSpeed = 5;  // degrees; shares a second
  bool facesAhead = false;                       // on the side of +z

 private:
  engine::Quaternion rest_, look_;
};

struct LookAtJoint {
  enum class JointType { Spine, Head, EyeLeft, EyeRight };
  engine::Ref<engine::SceneObject> joint;
  engine::Curve horizontalTurnCurve, verticalTurnCurve;  // degrees over -1..1, a quarter turn to each side
  bool ignoreJoint = false;
  JointType jointType = JointType::Head;
  void Fields(engine::FieldVisitor& f);
};

// Turns its joints on top of what its clips do: they must set them anew in every frame.
class MonsterLookAt : public MonsterSubComponent<Monster> {
 public:
  using Vector3 = engine::Vector3;
  using Place = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override;
  void LateTick() override;

  // For so many seconds, or until it is told something else.
  void LookAtTransform(const Place& transform, const Vector3& offset = {}, float lookAtTime = 0.1f,
                       bool lookAtIndefinetly = false);
  void LookAtPosition(const Vector3& position, float lookAtTime = 0.1f, bool lookAtIndefinetly = false);
  void SetLookAtWeight(float weight) { lookAtWeight_ = engine::Clamp01(weight); }
  bool IsLookingAt() const { return lookAtTime_ > 0; }

 private:
  enum class LookAtStatus { None, Transform, Position } lookAtStatus_ = LookAtStatus::None;
  void Turn(const LookAtJoint& joint) const;
  float turnSpeed = 5;
  Place MonsterHeadPosition;
  std::vector<LookAtJoint> LookAtJoints;
  float lookAtWeight_ = 1, lookAtTime_ = 0;
  Place lookAtTransform_;
  Vector3 lookAtTransformOffset_, lookAtPoint_;  // the last one that it saw
  bool lookAtIndefinetly_ = false;
  float currentTurnAmountHorizontal_ = 0, currentTurnAmountVertical_ = 0;
};

}  // namespace Creakhall
