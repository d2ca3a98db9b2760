#pragma once
// One figure of the board: a species, or the newest that was bred. It is a shadow until the child has had it.
#include <memory>

#include "modules/Greenvat/chart/TintAnimationInfo.h"
#include "modules/Greenvat/figure/CharacterFigure.h"

namespace Greenvat {

class ChartPlant {
 public:
  using Vector2 = engine::Vector2;
  static constexpr float kSize = 3.5f;  // of its place
  ChartPlant(const PlantHub& hub, const PlantSaveData& plant, const Vector2& at, engine::SceneObject& board);
  bool Covers(const Vector2& point) const;
  const Vector2& Place() const { return at_; }
  float Height() const { return height_; }

  // --- How it is coloured
  void SetTintAmount(float amount);  // 1: it is a shadow
  void ShowAsSilhouette() { SetTintAmount(1); }
  void SetNormalMaterial() { SetTintAmount(0); }
  void SetHighlight(float amount);  // a shadow that glows: it can be reached from the chosen one
  TintAnimationInfo tintAnimationInfo;

  // --- How it moves
  void UpdateSelectionWobble(float heightOffset, float targetScale, const engine::Quaternion& rotation,
                             float seconds);
  void GrowTowards(float scale, float share);
  void SetScale(float scale);
  void Release() { returnLerp_ = 0; }
  void ReturnOriginalValues(float seconds);
  bool IsAtOriginalPosition() const { return returnLerp_ >= 1; }

  const int32_t type;
  const int32_t id;          // of the plant with this record; 0: there is none yet
  bool isCrossBred = false;  // the newest that was bred, and no species

 private:
  engine::Ref<engine::SceneObject> holder_;
  std::unique_ptr<CharacterFigure> figure_;
  Vector2 at_;  // its middle
  float height_ = 1, scale_ = 1, returnLerp_ = 1;
};

}  // namespace Greenvat
