#pragma once
// The restaurant: knows everybody who manages something in it, and the time.
#include "toolkit/loop/RootBehaviour.h"

namespace engine {
class FieldVisitor;
}

namespace Toolkit {
class CurveTable;
struct Vector3AnimationCurve;
}  // namespace Toolkit

namespace Rollmira {

class AnimationCurveHub;
class AudioHubFood;
class AudioHubRestaurant;
class CameraManager;
class CharacterManager;
class FoodAudioController;
class FoodDraggerController;
class FoodManager;
class Fridge;
class GUIManager;
class MagicBackgroundWall;
class ParticleEffectsManager;
class PathManager;
class PhotoCaptureController;
class RestaurantAudioController;
class SceneStartEditorConfigurationLoader;
class StationLimitsHub;
class StationManager;
class ToolManager;
class TransitionsHub;
class TrayManager;

class Game : public Toolkit::RootBehaviour<Game> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  // The engine's time scale follows the curve (none: the usual one) for so many real seconds. Ignored while
  // it does so already.
  void SlowTime(float duration, const Toolkit::Vector3AnimationCurve* curve = nullptr);

  static bool IsVeganModeEnabled();
  static void SetVeganMode(bool enabled);  // from the next visit on; only developers do it
  static int GetTutorialCount();
  static void IncreaseTutorialCount();
  static void ResetTutorial();

  static constexpr float RestaurantMusicVolume = 0.3f;
  // Of this frame. The clamped ones keep calm after long frames.
  static inline float time = 0, unscaledTime = 0, deltaTime = 0, unscaledDeltaTime = 0, clampedDeltaTime = 0,
                      smoothDeltaTime = 0, clampedSmoothDeltaTime = 0;

  template <class T>
  using Ref = engine::Ref<T>;
  Ref<CameraManager> cameraManager;
  Ref<StationManager> stationManager;
  Ref<ToolManager> toolManager;
  Ref<FoodManager> foodManager;
  Ref<GUIManager> guiManager;
  Ref<ParticleEffectsManager> particleEffectsManager;
  Ref<CharacterManager> characterManager;
  Ref<Fridge> fridge;
  Ref<TrayManager> trayManager;
  Ref<FoodDraggerController> foodDraggerController;
  Ref<PathManager> pathManager;
  Ref<MagicBackgroundWall> magicBackgroundWall;
  Ref<PhotoCaptureController> photoCaptureController;
  Ref<RestaurantAudioController> restaurantAudioController;
  Ref<FoodAudioController> foodAudioController;
  Ref<AnimationCurveHub> animationCurveHub;
  Ref<AudioHubRestaurant> restaurantAudioHub;
  Ref<AudioHubFood> foodAudioHub;
  Ref<StationLimitsHub> limitsHub;
  Ref<TransitionsHub> transitionsHub;
  Ref<SceneStartEditorConfigurationLoader> sceneStartEditorConfigurationLoader;

 private:
  void AddDebugAids();
  void OnBackKey();
  void OnLowMemory();
  engine::Routine GoBackSoon();
  void TickTime();
  const Toolkit::Vector3AnimationCurve* slowTimeCurve_ = nullptr;
  float slowTimeAnimationSpeed_ = 1, slowTimeAnimationTime_ = -1;  // below 0: time runs as usual
  bool goesBackSoon_ = false;
};

// game["trayManager"] is long enough: the managers by a short name.
inline Game& TheGame() { return *Game::Instance(); }

}  // namespace Rollmira
