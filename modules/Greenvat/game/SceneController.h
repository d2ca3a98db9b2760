#pragma once
// Drives a scene of the laboratory: the plant at hand, how the scene appears and goes, and the way to the
// next.
#include <string>

#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/game/GameManager.h"
#include "modules/Greenvat/sounds/SceneAudioHub.h"

namespace engine {
class AudioSource;
class Camera;
}  // namespace engine

namespace Greenvat {

class GUIController;

class SceneController : public UpdateManagedBehaviour, public ISetuppable {
 public:
  static constexpr float SAVE_INTERVAL = 120;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnDestroy() override;
  void OnFrame() override;
  void OnPause(bool paused) override;
  void Setup() override;

  static SceneController* Instance() {
    return GameManager::Instance() ? Game().currentSceneController.Get() : nullptr;
  }
  static CharacterPlant* CurrentPlantOfScene() {
    return Instance() ? Instance()->currentPlant.Get() : nullptr;
  }
  const SceneAudioHub& SceneSounds() const { return *sceneAudioHub; }
  engine::Camera& GetCamera() const { return *camera; }
  engine::SceneObject& Root() const { return Owner().Root(); }  // what is made here goes below it

  void TransitionTo(const std::string& sceneToLoad);
  virtual void TransitionBack() { TransitionTo("Lab"); }
  void LoadScene(const std::string& sceneToLoad);  // without a fade
  bool IsPreparingSceneLoad() const { return isPreparingSceneLoad_; }
  bool IsDoingTransition() const { return isFadingIn_ || isPreparingSceneLoad_; }
  // Puts this plant in the place of the current one.
  virtual void SetCurrentPlant(const PlantSaveData& plant) = 0;
  CharacterPlant& ChangeCurrentPlantDueToEvolution(int32_t plantId);
  void DisappearGUI();
  void HintAtWayBack() const;
  void SetAmbientVolume(float volumeModifier) const;  // 0 to 1
  virtual void ShakeCamera(float /*amount*/, const engine::Vector3& /*direction*/) {}

  engine::Ref<CharacterPlant> currentPlant;
  float loadSceneDelay = 0;  // that what leaves with the scene needs

 protected:
  virtual void OnFadeInStart() {}
  virtual void OnFadeInEnd() {}
  virtual bool ShowsWayBack() const { return true; }
  virtual void OnFadeOutStart() {}
  void ReplacePlant(engine::Ref<CharacterPlant> plant);
  void StopMusic() const;

 private:
  void OnBackKey();
  void FollowMusicSwitch();  // of the parents
  engine::Routine FadeIn();
  engine::Routine FadeOut(std::string sceneToLoad);
  void LoadSceneInternal(const std::string& scene);
  engine::Ref<PlantHub> plantHub;
  engine::Ref<SceneAudioHub> sceneAudioHub;
  engine::Ref<engine::AudioSource> music;
  engine::Ref<engine::Camera> camera;
  engine::Ref<GUIController> backButton;
  float sinceSave_ = 0, ambientVolume_ = 0.5f;
  bool isPreparingSceneLoad_ = false, isLoadingScene_ = false, isFadingIn_ = true;
};

inline const SceneAudioHub& Sounds() { return SceneController::Instance()->SceneSounds(); }

}  // namespace Greenvat
