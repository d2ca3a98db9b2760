#pragma once
// A small friend who keeps the child company while a room takes long to load. It survives the rooms.
#include "engine/animation/Curve.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Component.h"

namespace Creakhall {

class LoadingScreen : public engine::Component {
 public:
  enum class LoadingAnimationIconType { Laboratory, Kitchen, TopFloor, Basement };
  struct LoadingAnimationData {
    LoadingAnimationIconType iconType = LoadingAnimationIconType::Laboratory;
    engine::Ref<engine::SceneObject> animation;  // a template with a sprite
    void Fields(engine::FieldVisitor& f) { f("iconType", iconType), f("animation", animation); }
  };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { LoadNextAnimation(); }
  void OnFrame() override;

  // Made from the template when it is first asked for.
  static engine::Ref<LoadingScreen> Instance(const engine::Ref<engine::SceneObject>& original);
  void ShowLoadingScreen(bool isWhite);  // after a while, if it is still needed then
  void HideLoadingScreen() { loadingScreenActiveTarget_ = false; }
  bool IsActive() const { return loadingScreenActive_; }

 private:
  static constexpr float LOADING_MIN_TIME = 2;  // seconds that it stays once it was seen
  void LoadNextAnimation();
  bool ShouldHide() const;
  void Fade(bool out);
  void SetWhite();
  static inline engine::Ref<LoadingScreen> instance_;

  engine::Ref<engine::SceneObject> animationLocation;
  engine::Curve loadingFade = engine::Curve::Linear(0, 1);
  float loadingFadeTime = 0.2f, loadingScreenDelay = 0.5f;
  std::vector<LoadingAnimationData> loadingAnimationsData;

  engine::Ref<engine::SpriteRenderer> loadingAnimationSprite_;
  const LoadingAnimationData* currentData_ = nullptr;
  bool isWhite_ = false, loadingScreenActiveTarget_ = false, loadingScreenActive_ = false,
       fadeStarted_ = false, completedFade_ = false;
  double fadeStartedTimeStamp_ = 0, loadingScreenShowTimeStamp_ = 0;
  float animationTime_ = 0;  // of the fade, 0..1
};

}  // namespace Creakhall
