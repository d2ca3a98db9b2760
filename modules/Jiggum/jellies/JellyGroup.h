#pragma once
// Jellies in somebody's hand, or in the inventory: they follow the finger as one soft thing, look where it
// goes, and show whether they would mix with what is below them.
#include "modules/Jiggum/effects/JelliesParticleHub.h"
#include "modules/Jiggum/jellies/JellyEye.h"
#include "modules/Jiggum/render/JellyMatrixMesh.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"
#include "modules/Jiggum/world/OrderManager.h"

namespace Jiggum {

class PanGesture;

class JellyGroupController {
 public:
  // Its position is its lower left corner. It keeps the eyes that the jellies wore.
  JellyGroupController(JellyMatrix jellies, engine::Vector2 position, bool draggedFromGui,
                       std::shared_ptr<PanGesture> pan, std::vector<engine::Ref<JellyEye>> eyes = {});
  ~JellyGroupController();
  JellyGroupController(const JellyGroupController&) = delete;

  const JellyMatrix& Matrix() const { return matrix_; }
  CompoundType Type() const { return matrix_.GetJelly(first_).CompoundType; }
  int Count() const;
  bool IsTooHeavy() const;
  engine::Vector2 Position() const { return position_; }
  engine::Vector2 TargetPosition() const { return targetPosition_; }
  void SetPositionImmediate(engine::Vector2 position);
  void SetTargetPosition(engine::Vector2 position);
  bool IsInGameCamera() const { return inGameCamera_; }
  bool IsFromGui() const { return draggedFromGui_; }
  float Scale = 1;  // about its middle; it returns to 1
  std::optional<Cell> LiftedFrom;

  bool Update();  // false when the finger has let go
  void Render();
  void PrepareDrop();  // its eyes close

 private:
  engine::Vector2 Size() const {
    return {static_cast<float>(matrix_.Width), static_cast<float>(matrix_.Height)};
  }
  engine::Vector2 Middle() const { return position_ + Size() / 2; }
  float Speed() const;
  void AddSingleEye();
  void SetInGameCamera(bool value);
  void FollowFinger();
  void IndicateMerge();
  void StopMergeEffects();

  JellyMatrix matrix_;
  JellyMatrixMesh mesh_{matrix_, {}};
  Cell first_;  // that isn't empty
  engine::Vector2 position_, targetPosition_, panOffset_, lastPosition_, force_;
  int lastRenderLayer_ = -1;
  std::shared_ptr<PanGesture> pan_;
  bool draggedFromGui_, inGameCamera_, canPushCamera_ = false;
  std::vector<engine::Ref<JellyEye>> eyes_;
  ParticleEffect* mergeEffect_ = nullptr;
  JelliesAudioHubGame::Source mergeSound_;
};

// Moves and draws them all, and lets them glide into the ground.
class JellyGroupManager {
 public:
  // A jelly out of the ground; false when there is none that may go.
  bool Lift(Cell cell, const std::shared_ptr<PanGesture>& pan);
  // With all that it touches, as far as a hand can carry.
  bool LiftCluster(Cell cell, const std::shared_ptr<PanGesture>& pan);
  static inline bool LiftsClusters = false;  // for trying out; the toy lifts them one by one
  // A new one out of the toolbar or the inventory. Let go over them it returns there. It lives until it has
  // arrived. It may have moved since the finger came down.
  std::weak_ptr<JellyGroupController> Pull(CompoundType type, engine::Vector2 guiMiddle,
                                           const std::shared_ptr<PanGesture>& pan,
                                           engine::Vector2 moved = {});
  void LateUpdate();
  void DropAllNow();  // what is on its way when the scene or the side changes
  void AddHeldTo(std::vector<SpawnOrder>& held) const;

 private:
  struct Group {
    std::shared_ptr<JellyGroupController> jelly;
    engine::Vector2 home;  // in the GUI
  };
  // On its way to a cell, or back into the GUI.
  struct Snap {
    std::shared_ptr<JellyGroupController> jelly;
    engine::Vector2 start, target;
    float time, duration;
  };
  void LetGo(const Group& group);
  static void Arrive(const Snap& snap);
  std::vector<Group> groups_;
  std::vector<Snap> snaps_;
};

}  // namespace Jiggum
