/*
 * Declares the title's components, which run side by side and meet at few points. The play button
 * calls the eyes through their list of instances and the fade through its single instance. The
 * camera, the button and the fade-in tell others that they are done through events, so listeners
 * must be added before these fire.
 */
#pragma once
// What the title is made of: a play button, a sign for parents, a camera that flies in, eyes that look about,
// and the fade that leads on.
#include "engine/animation/Animation.h"
#include "engine/animation/Easing.h"
#include "modules/Periodo/game/ScreenCover.h"
#include "toolkit/registry/MultiBehaviour.h"
#include "toolkit/touch/STColliderButton.h"
#include "toolkit/visit/Visit.h"

namespace Periodo {

using engine::Color;
using engine::Ref;
using engine::Vector3;

class ScreenFade
    : public Toolkit::SingleBehaviour<ScreenFade, Toolkit::SinglePolicy::kAnyClears, ScreenCover> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void StartFadeIn(Color color);
  void StartFadeOut(const std::string& scene, Color color);
  // Always fades to black; StartFadeOut takes other colours. Does nothing while a fade is running.
  void GoTo(const std::string& scene) { StartFadeOut(scene, {0, 0, 0}); }
  engine::Event<> OnFadeInDone;
  // Set both to choose the colour of the next fade-in; StartFadeIn clears the flag when it uses
  // it.
  static inline Toolkit::PerVisit<bool> OverrideFadeInColor{false};  // once
  static inline Toolkit::PerVisit<Color> OverrideColor{{0, 0, 0}};

 private:
  engine::Routine FadeIn();
  engine::Routine FadeOut(std::string scene);
};

class PlayButton : public Toolkit::SingleBehaviour<PlayButton> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  // Can't be undone: nothing here sets the flag back, and a held button springs back to its full
  // size.
  void Inactivate() { inactivated_ = true; }
  engine::Event<> OnPlayButtonIntroDone;

 private:
  engine::Routine Intro();
  void Release(Toolkit::STColliderButton*, Toolkit::STTouch*);
  std::string NextScene = "Lab";
  // The resting size is a single number taken from x, so the button is scaled evenly.
  float introDelay = 1, orgScale_ = 1;
  bool introDone_ = false, inactivated_ = false;
};

// A sign that appears for parents, unless it was switched off.
class ForParents : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void Show();
  void Hide();

 private:
  engine::Routine Fade(float delay, float from, float to, engine::EaseSide side);
  void SetAlpha(float alpha);
  // The alpha last set, from which Hide starts.
  float alpha_ = 0;
};

class TitleCamera : public Toolkit::SingleBehaviour<TitleCamera> {
 public:
  void OnStart() override;
  engine::Event<> OnIntroDone;

 private:
  engine::Routine Intro();
};

class TitleEyeController : public Toolkit::MultiBehaviour<TitleEyeController> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void Surprise();

 private:
  using Objects = std::vector<Ref<engine::SceneObject>>;
  void OnTouch(const Toolkit::TouchList& touches);
  void Look();
  void Blink();
  Objects Eyes, LowerLids, UpperLids;
  bool Sleepy = false, surprised_ = false, blink_ = false;
  Ref<Toolkit::STTouch> touch_;
  Vector3 touchPos_, eyeDir_;
  // Resting places, index for index with Eyes, LowerLids and UpperLids.
  std::vector<Vector3> eyePlaces_, lowerPlaces_, upperPlaces_;
  // Below 0 no touch is being followed. The eyes pick a direction in the first frame and blink
  // after 2 seconds.
  float touchTimer_ = -1, eyeDirTimer_ = 0, blinkTimer_ = 2;
};

}  // namespace Periodo
