#pragma once
// The title: its letters jump in one after the other, bounce now and then, and look around.
#include "engine/render/Renderer.h"
#include "modules/Jiggum/gui/buttons/BaseButton.h"

namespace Jiggum {

class StartScreen : public GuiBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnAspectRatioChange() override;
  void Show();
  void Hide();
  void Bounce();

 private:
  struct Letter {
    engine::Vector3 place;
    float from = 0, to = 0, time = 0, wait = 0, duration = 1;
    bool bounces = false;
  };
  void Animate(float from, float to, float duration, const std::array<float, 6>& waits, bool bounces);
  void LookAround();
  engine::Ref<engine::SceneObject> m_Logo;
  engine::Ref<engine::SpriteRenderer> m_Stars;
  std::vector<engine::Ref<engine::SceneObject>> m_Letters, m_Pupils;
  engine::Curve FadeInCurve, BounceCurve, logoSizeCurve;
  std::vector<Letter> letters_;
  float eyeTimer_ = 0, bounceTimer_ = 0, stars_ = 0;
  engine::Vector2 look_;
  bool logoHidden_ = true;
};

// On the title, in the place of the play button until somebody has used it: a photo that holds a castle.
class PhotoImportTutorialButton : public BaseButton {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;
  void PerformAction() override;

 private:
  engine::Ref<class PremadeWorld> m_World;
  engine::Ref<engine::Texture> m_Picture;  // the upper part of the photo
  engine::Ref<engine::SceneObject> m_PlayButton;
};

}  // namespace Jiggum
