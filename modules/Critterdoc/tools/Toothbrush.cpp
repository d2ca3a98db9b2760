/*
 * Lets a tube be squeezed once, replaces it with a brush, and lets that brush rub pieces away
 * until none is left. ToothPasteButton places and activates the brush when its paste has played.
 * Each stroke then lowers POWERRR of the pieces near Tip, and amountOfJunk_ counts those still in
 * place. The end is decided when the finger lifts, not when the last piece goes: only then does
 * the brush leave and the scene change.
 */
#include "modules/Critterdoc/tools/Toothbrush.h"

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Critterdoc/game/GUI_Controller.h"
#include "modules/Critterdoc/heal/Heal_Marsvin.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;

namespace Critterdoc {

void Toothbrush::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("Tip", Tip), f("GoOutPos", GoOutPos), f("particles", particles), f("JunkAway", JunkAway),
      f("PickToothbrush", PickToothbrush), f("Twinkle", Twinkle);
}

void Toothbrush::OnStart() {
  Touchable_Abstract::OnStart();
  MyAudio = Get<AudioSource>();
  MyAnim = GetBelow<Animation>();
  Bounds whole = GetBelow<Renderer>()->WorldBounds();
  // The larger half of the picture's size becomes the reach of the finger. It is squared because
  // the touch test compares squared pixels: a reach of 120 gives 14400.
  float reach = PixelsOf(std::max(whole.extents.x, whole.extents.y), TestDepth);
  TestDistSqr = reach * reach;
  Junks = World::FindAll<JunkBetweenTeeth>();
  // Counted once, so a piece that is created later is neither brushed nor waited for.
  amountOfJunk_ = static_cast<int>(Junks.size());
}

void Toothbrush::MyTouchTest(VTouch& touch) {
  TestPos = ScreenPoint(Owner().Position());
  Touchable_Abstract::MyTouchTest(touch);
}

void Toothbrush::OnTouchBegin(const VTouch& touch) {
  if (busy_) return;
  // Otherwise the routine would go on setting the position and pull the brush away from the
  // finger.
  StopRoutine("ComeIntoReach");
  Owner().SetPosition(WorldPoint(touch.position, TestDepth));
  Say(MyAudio, PickToothbrush);
  if (MyAnim) MyAnim->CrossFade("QV_Straighten");
}

void Toothbrush::OnTouchMove(const VTouch& touch) {
  if (busy_) return;
  Owner().SetPosition(WorldPoint(touch.position, TestDepth));
  brushJunks(touch.Way());
}

// Whenever a piece is gone, the others sit as tight as before.
void Toothbrush::brushJunks(float way) {
  for (const Ref<JunkBetweenTeeth>& junk : Junks) {
    // Null is a piece already destroyed; below zero is one that was taken but still plays its
    // leaving animation. Neither may be counted a second time.
    if (!junk || junk->POWERRR < 0 || !junk->IsNear(Tip->Position(), junk->radius)) continue;
    // A piece at 50 brushed with strokes of 30 goes to 20 and then to -10, which takes it away. At
    // exactly 0 it still holds.
    junk->POWERRR -= way;
    if (junk->POWERRR >= 0) continue;
    TakeAway(*junk);
    for (const Ref<JunkBetweenTeeth>& other : Junks)
      if (other && other->POWERRR >= 0) other->ResetPower();
    // At most one piece goes per stroke. Those later in the list miss this stroke, which costs
    // nothing as their power has just been reset.
    return;
  }
}

void Toothbrush::TakeAway(JunkBetweenTeeth& junk) {
  Say(MyAudio, JunkAway);
  // Counted down at once and not on destruction, so lifting the finger during the last leaving
  // animation already finishes the game.
  --amountOfJunk_;
  Ref<Animation> leaving = junk.Get<Animation>();
  if (leaving) leaving->Play();
  DestroyAfter(&junk.Owner(), leaving ? leaving->Clip()->Length() : 0);
}

void Toothbrush::OnTouchFinish(const VTouch&) {
  if (busy_) return;
  if (MyAnim) MyAnim->CrossFade("QV_GoBack");
  if (amountOfJunk_ > 0) {
    StartRoutine(ComeIntoReach(&Owner()), "ComeIntoReach");
    return;
  }
  if (Ref<Heal_Marsvin> face = World::FindFirst<Heal_Marsvin>()) face->isDone = true;
  // Never reset: the brush ignores fingers while it moves out.
  busy_ = true;
  StartRoutine(MovePose(&Owner(), {GoOutPos->Position(), Owner().Rotation()}, 1, EaseSide::kInOut));
  StartRoutine(TwinkleTwinkle());
}

Routine Toothbrush::TwinkleTwinkle() {
  // From here VirtualTouch::OnFrame returns early, so no touch can disturb the ending or the scene
  // change.
  VirtualTouch::inputBusy = true;
  // Slightly longer than the 1 second the brush needs to leave, so the stars start on a clear
  // view. Four of them would make the whole ending 1.1 + 4 * 0.15 + 1 = 2.7 seconds.
  co_await Seconds(1.1f);
  for (const Ref<ParticleSystem>& star : particles) {
    Say(MyAudio, Twinkle);
    star->Play();
    co_await Seconds(0.15f);
  }
  co_await Seconds(1);
  GUI_Controller::SwitchScene("_Feeding", GUI_Controller::TransitionType::Stars);
}

// --- The tube

void ToothPasteButton::Fields(FieldVisitor& f) {
  GUI_Button_Abstract::Fields(f);
  f("interactiveToothbrush", interactiveToothbrush), f("GUIToothBrush", GUIToothBrush),
      f("SqueezedMesh", SqueezedMesh), f("ToothPasteMF", ToothPasteMF), f("AwayAudioClip", AwayAudioClip),
      f("awayAudioDelay", awayAudioDelay);
}

void ToothPasteButton::OnStart() {
  GUI_Button_Abstract::OnStart();
  MySpriteAnim = GetBelow<SpriteAnimsHelper>(Inactive::kInclude);
  if (!MySpriteAnim) Log::Error("No toothpaste!");
}

void ToothPasteButton::NotifyTouchBegin() {
  if (std::exchange(isSqueezed_, true) || !MySpriteAnim) return;
  if (ToothPasteMF && SqueezedMesh) ToothPasteMF->SetSharedMesh(SqueezedMesh);
  MyAudio->Play();
  SceneObject& paste = MySpriteAnim->Owner();
  // Loosened from the tube, the paste no longer follows its movement or rotation.
  // KillToothPasteTube therefore has to destroy it separately.
  paste.SetParent(MirelNavigation::SceneObjectUtil::RootTransform());
  paste.SetRotation({});
  MySpriteAnim->Play("Toothpaste");
  StartRoutine(KillToothPasteTube(MySpriteAnim->GetLengthSeconds("Toothpaste")));
}

Routine ToothPasteButton::KillToothPasteTube(float waitTime) {
  constexpr float kBrushDepth = -2.5f;
  co_await Seconds(waitTime + 1.25f);
  Destroy(&MySpriteAnim->Owner());
  // The picture of the brush is seen by the GUI camera and the real brush by the main one. The
  // pixel is what both share, so the real brush appears exactly where its picture was.
  Vector2 seen = GUI_Controller::GUICamera->WorldToScreen(GUIToothBrush->Position()).XY();
  interactiveToothbrush->SetPosition(WorldPoint(seen, kBrushDepth));
  // Placed first and activated afterwards, because Toothbrush::OnStart takes its depth for
  // dragging from the position it finds.
  interactiveToothbrush->SetActive(true);
  Destroy(&Owner());
}

void ToothPasteButton::NotifyTouchFinish() { Say(MyAudio, AwayAudioClip, awayAudioDelay); }

}  // namespace Critterdoc
