#pragma once
// One picture on the mix panel, with a plus towards the one before it and a bin for when it is thrown away.
#include "engine/animation/Curve.h"
#include "engine/render/Renderer.h"

namespace Creakhall {

// How all of them come and go; times in shares.
struct MixSymbolMotion {
  engine::Curve appearOffsetXCurve{"0:0.6 0.5:-0.12 1:0"}, appearCurve{"0:0 0.5:1.25 0.75:0.92 1:1"},
      disappearCurve{"0:0 0.25:0.3 1:-9"},  // along the row
      disappearTrashCurve{"0:1 0.3:1.2 1:0"}, plusAppearCurve{"0:0 0.5:0 0.8:1.2 1:1"},
      plusDisappearTrashCurve{"0:1 0.3:1.2 1:0"};
  float appearTime = 0.5f, disappearTime = 0.5f, disappearPlusTime = 0.25f;
  void Fields(engine::FieldVisitor& f);
};

class PooledMixSymbol {
 public:
  using Vector3 = engine::Vector3;
  explicit PooledMixSymbol(engine::SceneObject& symbol);
  void SetAndAppear(const engine::Ref<engine::Sprite>& sprite, const Vector3& place);
  void ActivatePlus();
  void RemovePlus() { removeThisPlus_ = true; }
  void RemovePlusImmediate() { plus_->SetActive(false); }
  void Disappear(float wait, bool keepMix, bool isEmptyingFlask);
  void KillNow();  // unless it leaves with the emptied flask
  void Update(const MixSymbolMotion& motion, const Vector3& goal, float seconds);
  bool IsDisappearing() const { return symbolState_ == MixSymbolState::Disappearing; }
  bool IsDead() const { return symbolState_ == MixSymbolState::Dead; }
  bool IsEmptiedFromFlask() const { return isEmptyingFlask_; }

 private:
  enum class MixSymbolState { Appearing, Idling, Disappearing, Dead } symbolState_ = MixSymbolState::Dead;
  enum class MixSymbolDisappearMode { Trash, Keep } disappearMode_ = MixSymbolDisappearMode::Trash;
  void SetPlusScale(float scale);
  engine::Ref<engine::SceneObject> symbol_, plus_, remove_;
  Vector3 initScale_, plusInitScale_, plusInitPosition_;
  float appearT_ = 0, disappearT_ = 0, plusRemoveT_ = 0;  // 0..1; below 0 it waits
  bool isEmptyingFlask_ = false, removeThisPlus_ = false;
};

}  // namespace Creakhall
