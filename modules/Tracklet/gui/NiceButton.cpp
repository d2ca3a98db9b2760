/*
 * Swaps, pops and swells the face of a button in the scene, and turns finger events into
 * buttonPressed and buttonReleased. Showing adds the button to the touch listeners, and hiding
 * takes it off before the face has shrunk. Pop and Grow both scale the first child, and isGrown_
 * holds the size the finger last asked for.
 */
#include "modules/Tracklet/gui/NiceButton.h"

#include "engine/scene/World.h"
#include "modules/Tracklet/game/Utils.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

void NiceButton::setButtonFace(const std::string& type) {
  Ref<SceneObject> face = Utils::Make("stations/" + type, Owner());
  // If nothing could be made, the old face stays in use.
  if (!face) return;
  Destroy(currentFace_);
  currentFace_ = face;
  // Face() takes child 0, so the new face has to come first or the tweens would move something
  // else.
  currentFace_->SetAsFirstSibling();
}

void NiceButton::show(float inDelay) {
  Activate();
  if (Face()) Face()->SetLocalScale(0);
  Pop(true, inDelay);
}
void NiceButton::hide(float inDelay) {
  Deactivate();
  Pop(false, inDelay);
}
void NiceButton::hideQuick() {
  Deactivate();
  if (!Face()) return;
  Tweens::Of(*Face()).StopAll();
  Face()->SetLocalScale(0);
  Face()->SetLocalPosition({});
}

void NiceButton::Pop(bool shown, float delay) {
  if (!Face()) return;
  Face()->SetLocalPosition({});
  Tweens& tweens = Tweens::Of(*Face());
  // A swell or pop still running would fight over the same scale.
  tweens.StopAll();
  tweens.Punch({"jump", 1.3f, delay}, {0, 0.5f, 0});
  Tween scale{"scale", 1, delay, shown ? Easing::kBack : Easing::kExponential};
  scale.started = {this,
                   [shown] { Utils::Play(shown ? "Sounds/btn_appear" : "Sounds/btn_disappear", 0.2f); }};
  tweens.Scale(std::move(scale), Vector3(1, 1, 1) * (shown ? 1.0f : 0.0f));
}

// --- Fingers

bool NiceButton::IsUnder(Vector2 position) const { return Utils::PickObject(position) == &Owner(); }

void NiceButton::Grow(bool grown) {
  isGrown_ = grown;
  if (!Face()) return;
  Tweens& tweens = Tweens::Of(*Face());
  tweens.Stop("buttonScale");
  tweens.Scale({"buttonScale", grown ? 0.4f : 0.6f, 0, Easing::kBack},
               Vector3(1, 1, 1) * (grown ? 1.15f : 1.0f));
}

bool NiceButton::OnFingerDown(int, Vector2 position) {
  if (!IsUnder(position)) return false;
  Grow(true);
  buttonPressed();
  return true;
}
bool NiceButton::OnFingerMove(int, Vector2 position) {
  bool under = IsUnder(position);
  // Goes on only when the finger crosses the button's edge, so the swelling is not restarted on
  // every move.
  if (under == isGrown_) return false;
  Grow(under);
  return true;
}
bool NiceButton::OnFingerUp(int, Vector2 position, float) {
  if (!IsUnder(position)) return false;
  Grow(false);
  buttonReleased();
  return true;
}

}  // namespace Tracklet
