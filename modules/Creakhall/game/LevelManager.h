#pragma once
// Every room is a level: a scene of its own, described by an asset. The manager of the room that is open
// leads to the next one: a colour closes over the screen, the save file is written, the scenes change, and
// the colour opens again.
#include <string>

#include "engine/core/Fields.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Scenes.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/touch/STTouchProxy.h"
#include "toolkit/visit/Visit.h"

namespace Creakhall {

class DoorBase;
class LoadingScreen;
class OverlayGUI;
class SceneGUI;

enum class LevelType { StartScreen, Hub, Corridor, MonsterRoom };
enum class BackButtonType { None, BackToProject, BackToPreviousLevel };

class LevelData : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  std::string levelName;  // of its scene
  LevelType levelType = LevelType::MonsterRoom;
  engine::Color transitionColor{1, 1, 1, 1};  // of the way in
  float transitionTime = 0.4f;                // seconds that the colour takes to close, and to open
  BackButtonType backButtonType = BackButtonType::BackToPreviousLevel;
  // Cut-offs are shares of all that can be heard.
  float musicVolume = 1, musicLowpassFrequency = 1, musicHighpassFrequency = 0,
        musicHighpassFrequencyOnTransition = 0.1f;
  engine::Ref<LevelData> connectedPreviousLevel;  // where the back key leads
};

class LevelManager : public Toolkit::SingleBehaviour<LevelManager, Toolkit::SinglePolicy::kHolderClears> {
 public:
  using Level = engine::Ref<LevelData>;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override { f("levels", levels), f("loadingScreen", loadingScreen); }
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  // The player goes towards the target while it gets dark. Nothing happens while another change is under way.
  void LoadLevelWithTransition(const Level& level, const Vector3& targetPosition, bool useTargetPosition);
  bool IsPreparingToLoadLevel() const { return static_cast<bool>(levelToLoadAfterTransition_); }
  bool IsLoadingScene() const { return asyncSceneLoad_ && !asyncSceneLoad_->Done(); }
  bool IsTransitioning() const { return currentTransitionAlpha_ > 0; }
  float GetTransitionAmount() const { return currentTransitionAlpha_; }
  const Level& GetLoadingLevelData() const { return levelToLoadAfterTransition_; }
  bool ShouldUseTargetPosition() const { return useTargetPosition_; }
  const Vector3& GetTargetPosition() const { return targetPosition_; }
  void SetTargetPosition(const Vector3& position) { targetPosition_ = position; }
  // Of the next fades.
  void SetSpecialTransitionTime(float transitionTime) { transitionTime_ = transitionTime; }

  static const Level& GetCurrentLevel() { return currentLevel_; }
  static const Level& GetPreviousLevel() { return previousLevel_; }
  static LevelType GetCurrentLevelType() {
    return GetCurrentLevel() ? GetCurrentLevel()->levelType : LevelType::MonsterRoom;
  }
  static LevelType GetPreviousLevelType() {
    return GetPreviousLevel() ? GetPreviousLevel()->levelType : GetCurrentLevelType();
  }

 private:
  void ShowButtons();
  void ProcessAndroidBackButton();
  bool FollowLoad();  // true while the next room loads
  void FadeTowardsLevel(float step);
  void FadeIntoRoom(float step);
  void LoadLevelAsync();

  engine::Ref<engine::SceneObject> loadingScreen;  // a template
  std::vector<Level> levels;                       // of all rooms that a visit may begin with
  static inline Toolkit::PerVisit<Level> currentLevel_, previousLevel_;
  Level levelToLoadAfterTransition_;
  engine::Ref<SceneGUI> sceneGui_;
  engine::Ref<OverlayGUI> overlayGui_;
  engine::Ref<LoadingScreen> loadingScreen_;
  std::shared_ptr<engine::SceneOperation> asyncSceneLoad_;
  float transitionTime_ = 0.4f, currentTransitionAlpha_ = 1;
  Vector3 targetPosition_;
  bool useTargetPosition_ = true;
  int framesToWaitAtStartOfLoad_ = 2;
};

// What a finger touches to go through a door or a passage. Without a level it leads out of the house.
class LevelLoaderCollider : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LoadLevel();

  engine::Ref<DoorBase> requiredDoor;  // must be open; may be none
  engine::Ref<LevelData> levelToLoad;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Release();
  engine::Ref<engine::Collider3D> thisCollider_;
  engine::Ref<Toolkit::STTouch> touch_;
};

}  // namespace Creakhall
