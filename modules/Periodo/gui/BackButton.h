#pragma once
// The way out of a scene: a round thing that turns in, leans back while it is held, and turns round when the
// blob has become another element.
#include "engine/animation/Animation.h"
#include "modules/Periodo/elements/BlobDescription.h"
#include "toolkit/touch/STColliderButton.h"

namespace Periodo {

class BackButton : public Toolkit::SingleBehaviour<BackButton> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnLateFrame() override;
  engine::Event<> OnBackButton;
  void SetActive(bool active);

 private:
  using Button = Toolkit::STColliderButton;
  void Activate();
  void Deactivate();
  engine::Routine Arm();
  engine::Routine FlipAfterIntro();
  void OnBlobEvo(const Ref<BlobDescription>& element);
  void LookForHint();
  void Listen(bool listen);
  void Press(Button*, Toolkit::STTouch*) { pressed_ = true; }
  void Cancel(Button*, Toolkit::STTouch*) { pressed_ = false; }
  void Release(Button*, Toolkit::STTouch*);
  void Play(const std::string& plain, const std::string& flipped);
  bool IsComing(const std::string& clip) const;

  BlobEvoCondition BlobEvoHintCondition = BlobEvoCondition::OFF;  // OFF: no hint
  bool IsHomeButton = false;
  Ref<Button> btn_;
  Ref<engine::Animation> anim_;
  engine::Listening heard_;
  bool active_ = true, pressed_ = false, fliped_ = false, showHint_ = false, idle_ = false;
  float pushBack_ = 0, hintTimer_ = 0;
};

}  // namespace Periodo
