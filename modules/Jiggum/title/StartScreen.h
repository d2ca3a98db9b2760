#pragma once
// The title: its letters jump in one after the other, bounce now and then, and look around.
#include "engine/animation/Animation.h"
#include "engine/render/Renderer.h"
#include "modules/Jiggum/gui/buttons/BaseButton.h"

namespace Jiggum {

class PlayButton;
class PhotoImportTutorialButton;

class StartScreen : public GuiBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnAspectRatioChange() override;  // lays it out for the screen
  void Show();
  void Hide();
  void Bounce();

 private:
  // From its start to its end over a while, after a while.
  struct Course {
    float wait = 0, duration = 1, time = 0;
    float Share() const { return engine::Clamp01((time - wait) / duration); }
  };
  struct Letter {
    engine::Vector3 place;
    Course course;
    float from = 0, to = 0;
    bool bounces = false;
  };
  void Animate(float from, float to, float duration, const std::array<float, 6>& waits, bool bounces);
  void MoveLetters();
  void MoveLogo();
  engine::Ref<engine::SpriteRenderer> StarQuad;
  engine::Ref<engine::SceneObject> Logo, LogoVorna, Background;
  std::vector<engine::Ref<engine::SceneObject>> m_Letters;
  engine::Ref<PlayButton> PlayButton_;
  engine::Ref<PhotoImportTutorialButton> PhotoTutorialButton;
  engine::Curve FadeInCurve, BounceCurve, logoSizeCurve, playbuttonSizeCurve;  // sizes by width over height
  float maxScale = 1, minScale = 1;  // of the background, on narrow and on wide screens
  engine::Ref<engine::Animation> eyeAnimation;
  std::vector<std::string> eyeAnimationNames;

  std::vector<Letter> letters_;
  Course stars_, logo_;
  std::vector<float> partScales_;
  engine::Vector3 vornaOrgScale_;
  float eyeTimer_ = 0, bounceTimer_ = 0;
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
  engine::Ref<engine::Texture> m_Picture,
      SaltImage;  // the upper part of the photo, and what its code is scrambled with
  engine::Ref<engine::SceneObject> m_PlayButton;
};

}  // namespace Jiggum
