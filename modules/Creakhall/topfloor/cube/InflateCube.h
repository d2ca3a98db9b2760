#pragma once
// Every tap pumps it up a level, and left alone it shrinks again. Who goes on tapping at the top bursts it.
#include "modules/Creakhall/topfloor/cube/Cube.h"
#include "toolkit/motion/Curves.h"

namespace Creakhall {

class TopFloorInflateCube : public TopFloorCubePuzzleBase {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void OnActivated() override;
  void ActiveTick() override;
  void OnCompleted() override;
  void ResetPuzzle() override;
  bool IsCompleted() const override { return isCompleted_; }
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;

 private:
  using Curve = engine::Curve;
  using Scales = Toolkit::Vector2AnimationCurve;  // of width and height
  float Share() const {
    return static_cast<float>(inflationLevel_) / static_cast<float>(totalInflationLevels);
  }
  bool IsInterestedInTouch(const STTouch& touch) const;
  Vector3 Burst(const Vector3& scale, float seconds);
  Vector3 Inflate(float seconds);
  void Squeak(float seconds);
  Vector3 Deflate(float seconds);
  void Show(const Vector3& scale, float seconds) const;
  void Explode();

  engine::Ref<engine::SceneObject> graphicsPivot, particlesPivot;
  engine::Ref<engine::Renderer> graphicsRenderer;
  int totalInflationLevels = 8;
  float timeTappingAtMaxLevelToExplode = 1;  // seconds
  // Over the share of the levels: semitones; the size; seconds until it has shrunk.
  Curve inflationLevelToInflatePitchCurve{"0:0 1:12"}, inflationLevelToDeflationPitchCurve{"0:-6 1:2"},
      overallScaleCurve{"0:1 1:2.1 1.6:2.4"}, inflationLevelToDeflationDurationCurve{"0:0.6 1:2.4"},
      scaleToDeformWeightCurve{"0:0 0.5:1"}, scaleToColorTransitionCurve{"0:0 1:1"};
  // Over seconds: how far it has grown; what is added at the top; the burst. Over one pass: what is left.
  Scales inflateScaleCurve{Curve("0:0 0.09:1.35 0.2:0.8 0.32:1.08 0.45:1"),
                           Curve("0:0 0.06:-0.25 0.16:1.3 0.3:0.92 0.45:1")},
      reachedEndScaleCurve{Curve("0:0 0.05:0.12 0.1:-0.08 0.15:0.12 0.2:-0.08 0.25:0.1 0.3:-0.06 0.45:0"),
                           Curve("0:0 0.05:-0.1 0.1:0.1 0.15:-0.1 0.2:0.1 0.25:-0.08 0.3:0.05 0.45:0")},
      explosionScaleCurve{Curve("0:1 0.1:1.4 0.22:0.01"), Curve("0:1 0.1:1.4 0.22:0.01")},
      deflateScaleCurve{Curve("0:1 1:0"), Curve("0:1 1:0")};

  engine::Ref<STTouch> touch_;
  int inflationLevel_ = 0;
  float inflationAnimationTime_ = -1, explosionAnimationTime_ = -1, deflationTimer_ = 0,
        deflateAnimationTime_ = 0, deflateDuration_ = 1, deflatePitch_ = 0, timeTappedAtMaxLevel_ = 0;
  Vector3 originalScale_, inflatedScale_, inflateStartScale_, inflateEndScale_, touchTarget_;
  bool hasExploded_ = false, isCompleted_ = false;
  AudioManager::Source deflateSource_, squeakSource_;
};

}  // namespace Creakhall
