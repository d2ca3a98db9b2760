#pragma once
// The cube that unfolds: rolled over the table it leaves a face behind at every step, until only the last one
// is left.
#include <array>

#include "modules/Creakhall/topfloor/cube/Cube.h"
#include "toolkit/motion/Spring.h"

namespace Creakhall {

// The puzzle without its looks. Cells are steps from where the cube began.
class CubeNet {
 public:
  enum Side { Down, Up, Left, Right, Front, Back };
  struct Cell {
    int x = 0, z = 0;
    bool operator==(const Cell&) const = default;
  };
  struct Move {
    bool accepted = false;
    int dropped = -1, takenUp = -1;  // faces; -1: none
  };
  Move Roll(Side way);     // refused where it would tear what is left of the cube
  int LyingFaces() const;  // beside the cube
  bool IsUnfolded() const { return LyingFaces() == 5; }
  int FaceAt(Side side) const { return faces_[side]; }
  const Cell& Place() const { return place_; }
  static Cell WayOf(Side way);

 private:
  bool IsOnCube(Side side) const { return !lies_[static_cast<size_t>(faces_[side])]; }
  bool CanDropBase(Side way) const;
  int LyingAt(const Cell& cell) const;  // -1: none
  void Turn(Side way);
  std::array<int, 6> faces_{0, 1, 2, 3, 4, 5};  // by side
  std::array<bool, 6> lies_{};
  std::array<Cell, 6> cells_{};
  Cell place_;
};

class TopFloorUnfoldCube : public TopFloorCubePuzzleBase {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void ActiveTick() override;
  void Tick() override;
  bool IsCompleted() const override { return isCompleted_; }
  void OnTouchStart(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override {
    if (touch_ == &touch) touch_ = nullptr;
  }

 private:
  struct Pose {
    Vector3 position;
    engine::Quaternion rotation;
  };
  // Over a plate the faces bend, and what is inside hops up.
  struct PlateOffsetInfo {
    TopFloorPlateTarget plateTarget = TopFloorPlateTarget::None;
    float radius = 1.3f, heightOffset = 0.28f, distLerp = 0.3f;
    Vector3 platePosition;
    void Fields(engine::FieldVisitor& f) {
      f("plateTarget", plateTarget), f("radius", radius), f("heightOffset", heightOffset);
      f("distLerp", distLerp);
    }
  };
  // One in the other, each on a spring. They don't roll with the cube.
  struct InsideCube {
    engine::Ref<engine::SceneObject> transform;
    Vector3 localPosition, originalLocalScale;
    engine::Quaternion originalRotation;
    Toolkit::SpringOf<Vector3> spring;
  };
  void OnActivated() override;
  void OnCompleted() override;
  void ResetPuzzle() override;
  void SetFaceMaterialValues();
  float GetPlateOffsetAt(const Vector3& position) const;
  void MoveInsideCubes(float seconds);
  void RestInsideCubes();
  CubeNet::Side WayFrom(const STTouch& touch) const;
  Vector3 SideUnder(const STTouch& touch) const;
  void Roll(float seconds);
  void ShadowFaces();
  void CountDown(float seconds);
  void StartTransition();
  void Throw(float seconds);

  engine::Ref<engine::SceneObject> graphicsPivot, particlesPivot;  // graphicsPivot: the cube's middle
  std::vector<engine::Ref<engine::SceneObject>>
      facesTransform,  // Down, Up, Left, Right, Front, Back at first
      cubeLevels;      // the first one is the ball that is thrown
  engine::Ref<engine::Material> faceMaterial;
  std::vector<PlateOffsetInfo> plateOffsetInfos;
  float size_ = 1.1f;
  engine::Curve moveRotationCurve{"0:0 0.26:96 0.36:88 0.44:90"},
      incorrectMoveRotationCurve{"0:0 0.12:22 0.24:-6 0.34:0"},
      bottomFaceRotationCurve{"0:0 0.12:-14 0.3:150 0.45:175 0.6:180"},
      endingScaleLoopCurve{"0:0 0.25:0.14 0.5:0 0.75:-0.06 1:0 loop"};
  Toolkit::Vector2AnimationCurve insideBallOffsetCurve{
      engine::Curve("ease 0 1 0.9"),
      engine::Curve("0:0 0.45:2.6 1:-1")};  // over seconds; over the share of them

  CubeNet net_;
  std::vector<Pose> rest_;
  std::vector<Toolkit::OwnShadow> faceShadows_;  // of those that lie
  std::vector<InsideCube> insideCubes_;
  engine::Ref<STTouch> touch_;
  Pose start_, landed_;  // of a roll; of the last face
  // The edge over which it rolls, and that of the last roll that was accepted.
  Vector3 movementPivot_, movementAxis_, lastValidMovementPivot_, lastValidMovementAxis_;
  Vector3 startingPosition_, targetPosition_;
  engine::Ref<engine::SceneObject> bottomFace_;
  bool accepted_ = false, isCompleted_ = false;
  float moveAnimationTime_ = -1, endingAnimationTime_ = -1, transitionAnimationTime_ = -1;
  AudioManager::Source endingLoopSource_;
};

}  // namespace Creakhall
