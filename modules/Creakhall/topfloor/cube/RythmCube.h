#pragma once
// A call that is passed along a row of small cubes. Each comes up for a moment only, and wants to be tapped
// before it goes.
#include "engine/particles/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "modules/Creakhall/topfloor/cube/Cube.h"
#include "toolkit/motion/Curves.h"

namespace Creakhall {

class TopFloorRythmCube;

// One of the row. It throws its ball toward the next one, waits while that is there, and takes the ball back.
class TopFloorRythmCubeBeat {
 public:
  enum class State {
    None,
    Appearing,
    Idle,
    Tapped,
    BallGoingUp,
    WaitingForNextCube,
    BallGoingDown,
    Closing,
    Disappearing
  };
  using Vector3 = engine::Vector3;
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) {
    f("graphicsPivot", graphicsPivot), f("insideBall", insideBallPivot);
  }
  void Set(TopFloorRythmCube& cube, TopFloorRythmCubeBeat& next, int index);
  void OnActivated();
  void OnReset();
  void Tick(float seconds);
  bool Appear(bool animate);  // true: it was there already
  bool IsWaiting() const { return state_ == State::WaitingForNextCube; }
  bool HasTouch() const { return touch_ != nullptr; }
  void Take(STTouch& touch);
  void LetGo(const STTouch& touch);
  const Vector3& Place() const { return originalPosition_; }

 private:
  bool IsFirst() const { return beatIndex_ == 0; }
  bool IsLast() const;
  bool IsVisible() const { return IsFirst() ? closing_ >= 0 : state_ != State::None; }
  float GoingDownSpeedFactor() const { return goingDownSpeedFactor_ == 1 ? 1 : 2 * goingDownSpeedFactor_; }
  void Press();
  void Launch(float seconds);
  void Close(float seconds);
  void PlaceBall(float seconds);
  void Show(float seconds);
  void Travel();
  engine::Vector3 ShakenSize() const;
  void CheckStateChange();
  void Land();
  void GoDown();
  void ToneTick(float seconds);
  void ResetAllVars();

  engine::Ref<engine::SceneObject> graphicsPivot, insideBallPivot;
  TopFloorRythmCube* rythmCube_ = nullptr;
  TopFloorRythmCubeBeat* nextBeat_ = nullptr;
  int beatIndex_ = 0;
  Vector3 originalPosition_, originalScale_;

  State state_ = State::None;
  engine::Ref<STTouch> touch_;
  // Seconds since each of these began; below 0: it doesn't run.
  float open_ = -1, goingDown_ = -1, close_ = -1, appear_ = -1, disappear_ = -1, closing_ = -1, hang_ = -1,
        appearFromPrevPuzzle_ = -1, nextHangToneTimer_ = -1;
  float launched_ = 0, goingDownSpeedFactor_ = 1;
  int pendingHangTones_ = 0;
  bool falls_ = false, hasAppearAnimation_ = true, hasBall_ = true, hasCancelledTone_ = false,
       isCompleted_ = false, finishedCubeAnimation_ = false;
  Toolkit::OwnShadow shadow_, insideBallShadow_;
  engine::Ref<engine::TrailRenderer> insideBallTrail_;  // may be none
};

class TopFloorRythmCube : public TopFloorCubePuzzleBase {
 public:
  using Curve = engine::Curve;
  using Scales = Toolkit::Vector2AnimationCurve;
  using Object = engine::Ref<engine::SceneObject>;
  struct CubeBeatSequence {
    std::vector<TopFloorRythmCubeBeat> cubeBeats;  // four
    void Fields(engine::FieldVisitor& f) { f("cubeBeats", cubeBeats); }
  };
  // What a cube of the row wears: a pattern that wanders over it.
  struct MaterialInfo {
    engine::Color cubeColor, patternColor, overlayColor{1, 1, 1, 0};  // overlay: in the middle of its sides
    engine::Vector2 scrollSign{1, 1};
    void Fields(engine::FieldVisitor& f) {
      f("cubeColor", cubeColor), f("patternColor", patternColor), f("overlayColor", overlayColor);
      f("scrollSign", scrollSign);
    }
    engine::Ref<engine::Material> material;
  };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void OnActivated() override;
  void ActiveTick() override;
  bool IsCompleted() const override { return isCompleted_; }
  void OnCompleted() override { Owner().SetActive(false); }
  void ResetPuzzle() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;
  // Chooses the row that begins farthest from there, and tells where.
  Vector3 GetStartingPositionFarthestTo(const Vector3& position);

  const MaterialInfo& MaterialOf(int beat) const {
    return materialInfos[static_cast<size_t>(beat) % materialInfos.size()];
  }
  std::vector<TopFloorRythmCubeBeat>& Beats() { return sequences[row_].cubeBeats; }
  void PlayBurst(const Vector3& from, const Vector3& to, const engine::Color& color) const;

  // Over the seconds of each: how far the ball has gone; how far it has come back.
  Curve jumpOffCurve{"0:0 0.3:0 0.85:1"}, jumpDownCurve{"0:0 0.5:1"}, endJumpOffCurve{"0:0 0.7:0.85"};
  // What is added to the size of a cube that throws, shuts and rings; its size as it comes and goes.
  Scales openScaleCurve{Curve("0:0 0.15:0.16 0.3:0.2 0.38:-0.14 0.5:0"),
                        Curve("0:0 0.15:-0.3 0.3:-0.36 0.38:0.3 0.5:0")},
      closeScaleCurve{Curve("0:0.14 0.08:-0.08 0.2:0"), Curve("0:-0.25 0.08:0.12 0.2:0")},
      hangScaleCurve{Curve("0:0 0.06:0.16 0.14:-0.06 0.22:0"), Curve("0:0 0.06:0.16 0.14:-0.06 0.22:0")};
  Curve appearScaleCurve{"0:0 0.14:1.2 0.24:0.92 0.34:1 0.75:1"}, disappearScaleCurve{"0:1 0.06:1.12 0.2:0"},
      firstBeatAppearScaleCurve{"0:0.01 0.15:1.25 0.28:0.9 0.4:1"};  // as the ball of the puzzle before comes
  // As the row closes: each swells, the first one shivers before it leaves, and all do while it closes. A
  // curve of times says how fast, another one how much.
  Scales preEndingStartScaleCurve{Curve("0:1 0.08:1.14 0.2:0.95 0.3:1"),
                                  Curve("0:1 0.08:0.8 0.2:1.08 0.3:1")},
      preEndingShakeScaleCurve{Curve("0:0 0.25:0.12 0.75:-0.12 1:0 loop"),
                               Curve("0:0 0.25:-0.14 0.75:0.14 1:0 loop")},
      endShakeScaleCurve{Curve("0:0 0.25:0.08 0.75:-0.08 1:0 loop"),
                         Curve("0:0 0.35:-0.1 0.85:0.1 1:0 loop")};
  Curve preEndShakeTimeSpeedCurve{"linear 0:0 1:3 3.5:20"}, preEndShakeScaleWeightCurve{"0:0 0.3:0.3 3:1"},
      endShakeTimeSpeedCurve{"linear 0:0 10:80"}, endShakeTimeScaleCurve{"0:0.4 1.5:1"};
  Toolkit::Vector3AnimationCurve endShakeOffsetCurve{Curve("0:0 0.02:0.05 0.04:-0.05 0.06:0 loop"),
                                                     Curve("0:0"), Curve("0:0 0.03:0.04 0.06:0 loop")};
  Curve endTransitionGoToCenterOffsetCurve{"0:0 0.2:-0.08 0.8:1"},
      endTransitionGoDownOffsetCurve{"0:1 0.15:1.15 0.7:0"};
  float touchDownLimit = 0.3f, nextBeatAppearTimeEvent = 0.8f, endNextBeatAppearTimeEvent = 0.6f,
        pauseBeforeEnd = 3, closingLength = 0.35f;  // seconds
  Object centerPositionPivot, endPositionPivot;
  int maxBeatCount = 0;  // of the call that runs
  float shakeAnimationTime = -1, endTransitionAnimationTime = -1;

 private:
  void ScrollPatterns();
  std::vector<CubeBeatSequence> sequences;
  engine::Ref<engine::Material> cubeMaterial;
  std::vector<MaterialInfo> materialInfos;
  engine::Ref<engine::ParticleSystem> rythmCubeParticles;
  size_t row_ = 0;
  bool isCompleted_ = false;
  AudioManager::Source completedLoopSource_;
};

}  // namespace Creakhall
