/*
 * Runs a button from its appearance to its action. Enabling plays the clip of appearing or takes
 * up the pose of rest, a touch shows the pressed clip, and lifting the finger over the button
 * leads to NotifyTouchFinish, which the derived class fills in. The action may wait for the
 * crossfade; meanwhile busy_ keeps further touches out.
 */
#include "modules/Critterdoc/gui/GUI_Button_Abstract.h"

#include <cmath>

#include "engine/core/Time.h"

using namespace engine;

namespace Critterdoc {

void GUI_Button_Abstract::Fields(FieldVisitor& f) {
  GUI_Element::Fields(f);
  f("DeferNotify", DeferNotify), f("ButtonAnimationCrossfadeTime", ButtonAnimationCrossfadeTime),
      f("AppearSound", AppearSound), f("TouchSound", TouchSound), f("ReleaseSound", ReleaseSound),
      f("MyAnimationComponent", MyAnimationComponent), f("ButtonAppearClip", ButtonAppearClip),
      f("ButtonIdleClip", ButtonIdleClip), f("TouchBeginClip", TouchBeginClip),
      f("TouchFinishClip", TouchFinishClip), f("TouchCancelClip", TouchCancelClip),
      f("activateDelay", activateDelay);
}

void GUI_Button_Abstract::OnCreate() {
  // Counted from creation, so enabling the button again doesn't start the delay anew.
  activeFrom_ = Time::Now() + activateDelay;
  // Objects that are still inactive are searched too; a new component is added only when none is
  // found.
  if (!MyAnimationComponent) MyAnimationComponent = GetBelow<Animation>(Inactive::kInclude);
  if (!MyAnimationComponent) MyAnimationComponent = Owner().Add<Animation>();
  MyAnimationComponent->SetPlayAutomatically(false);
  for (const Ref<AnimationClip>& clip :
       {ButtonAppearClip, ButtonIdleClip, TouchBeginClip, TouchFinishClip, TouchCancelClip})
    if (clip) MyAnimationComponent->AddClip(clip);
  MyAudio = Owner().GetOrAdd<AudioSource>();
  MyAudio->SetPlayOnStart(false);
}

void GUI_Button_Abstract::OnEnable() {
  GUI_Element::OnEnable();
  // OnDisable may have cancelled the call that would have cleared this.
  busy_ = false;
  if (ButtonAppearClip) {
    MyAnimationComponent->Play(ButtonAppearClip->Name());
    if (ButtonIdleClip) MyAnimationComponent->PlayQueued(ButtonIdleClip->Name());
  } else {
    RestoreButtonAnimState();
  }
  Say(MyAudio, AppearSound);
}

void GUI_Button_Abstract::RestoreButtonAnimState() {
  if (!TouchCancelClip) return;
  // The end of the cancel clip serves as the pose of rest, so the clip is set to its last moment
  // instead of being played.
  Ref<AnimationState> rest = MyAnimationComponent->State(TouchCancelClip->Name());
  rest->enabled = true;
  rest->SetNormalizedTime(1);
}

void GUI_Button_Abstract::OnDisable() {
  GUI_Element::OnDisable();
  // The name must match the one given to CallAfter. A button disabled during the crossfade then
  // doesn't act.
  CancelCalls("NotifyTouchFinish");
}

void GUI_Button_Abstract::UpdateScreenPosFromWorld() {
  GUI_Element::UpdateScreenPosFromWorld();
  TestPos = onScreenPos;
}

bool GUI_Button_Abstract::Ignores() const { return busy_ || Time::Now() <= activeFrom_; }

bool GUI_Button_Abstract::Show(const Ref<AnimationClip>& clip) {
  // False without a clip or when the crossfade fails; OnTouchFinish then doesn't wait for it.
  return clip && MyAnimationComponent->CrossFade(clip->Name(), ButtonAnimationCrossfadeTime);
}

void GUI_Button_Abstract::OnTouchBegin(const VTouch&) {
  if (Ignores()) return;
  Show(TouchBeginClip);
  NotifyTouchBegin();
  Say(MyAudio, TouchSound);
}

bool GUI_Button_Abstract::IsOver(const VTouch& touch) const {
  Vector2 way = touch.position - onScreenPos;
  // TestSize holds half sizes: at 40 by 20, a finger 39 pixels to the side still counts, one at 40
  // doesn't.
  return rectCollider ? std::abs(way.x) < TestSize.x && std::abs(way.y) < TestSize.y
                      : way.SqrLength() <= onScreenRadiusSqr;
}

// A finger that has slid off doesn't count.
void GUI_Button_Abstract::OnTouchFinish(const VTouch& touch) {
  if (Ignores()) return;
  if (!IsOver(touch) || touch.phase == TouchPhase::kCancelled) {
    Show(TouchCancelClip);
    return;
  }
  busy_ = true;
  if (DeferNotify && Show(TouchFinishClip))
    CallAfter(
        ButtonAnimationCrossfadeTime,
        [this] {
          // The action runs while the button is still locked.
          NotifyTouchFinish();
          busy_ = false;
        },
        "NotifyTouchFinish");
  else
    NotifyTouchFinish();
  Say(MyAudio, ReleaseSound);
}

}  // namespace Critterdoc
