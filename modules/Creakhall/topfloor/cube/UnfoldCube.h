#pragma once
// The cube that unfolds: rolled over the table it leaves a face behind at every step, until only the last one
// is left.
#include <array>

#include "modules/Creakhall/topfloor/cube/Cube.h"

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
  void Fields(engine::FieldVisitor& f) override {
    TopFloorCubePuzzleBase::Fields(f);
    f("graphicsPivot", graphicsPivot), f("facesTransform", facesTransform), f("insideBall", insideBall),
        f("size", size_);
  }
  void Setup() override;
  void OnActivated() override;
  void ActiveTick() override;
  bool IsCompleted() const override { return throw_ > 1; }
  void OnCompleted() override { ResetPuzzle(); }
  void ResetPuzzle() override;
  void OnTouchStart(STTouch& touch) override;

 private:
  struct Pose {
    Vector3 position;
    engine::Quaternion rotation;
  };
  CubeNet::Side WayFrom(const STTouch& touch) const;
  Vector3 SideUnder(const STTouch& touch) const;
  void Roll(float seconds);
  void CountDown(float seconds);
  void Throw(float seconds);
  engine::Ref<engine::SceneObject> graphicsPivot, insideBall;  // graphicsPivot: the cube's middle
  std::vector<engine::Ref<engine::SceneObject>>
      facesTransform;  // Down, Up, Left, Right, Front, Back at first
  float size_ = 1.1f;
  engine::Curve roll_{"0:0 0.26:96 0.36:88 0.44:90"}, refuse_{"0:0 0.12:22 0.24:-6 0.34:0"},
      flip_{"0:0 0.12:-14 0.3:150 0.45:175 0.6:180"};
  CubeNet net_;
  std::vector<Pose> rest_;
  Pose start_, landed_;  // of a roll
  Vector3 edge_, axis_, from_, to_;
  bool accepted_ = false;
  float rollTime_ = -1, countdown_ = -1, throw_ = -1;
  AudioManager::Source endingSource_;
};

}  // namespace Creakhall
