/*
 * Maps what the ghost reports about its distance and visibility, together with the victim's
 * nerves, to one of three looks. Events only switch the touch or the sound; the look changes
 * through SetState alone.
 */
#pragma once
// A "gaspo" is the ghost's shout. Its button shows how scary one would be now.
#include <string>
#include <vector>

#include "modules/Hushwick/game/PosePlayer.h"
#include "modules/Hushwick/touch/TouchInputParser.h"

namespace Hushwick {

class VictimContainer;

class GaspoButtonContainer : public Container {
 public:
  // The values are indices into looks_, so their order and number must match it.
  enum ButtonState { DEFAULT, MEDIUM_SCARY, LARGE_SCARY };
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnStart() override;
  void OnFarState() { SetState(DEFAULT); }
  void OnCloseVisibleState() { SetState(IsNervous() ? MEDIUM_SCARY : DEFAULT); }
  // Hidden counts one step more than visible: a calm victim gives DEFAULT or MEDIUM_SCARY, a
  // nervous one MEDIUM_SCARY or LARGE_SCARY.
  void OnCloseHiddenState() { SetState(IsNervous() ? LARGE_SCARY : MEDIUM_SCARY); }

 private:
  struct Look {  // of one state
    Animations start, loop, press;
    // Made from the lists above in OnStart, and null until then.
    std::unique_ptr<AnimateQueued> startAnimator, loopAnimator, pressAnimator;
  };
  engine::Routine FindGhost();
  void SetState(ButtonState state);
  void FindVictim();
  bool IsNervous();
  void UpdateVictim(engine::Ref<engine::SceneObject> spawned);
  void OnPress(VTouch* touch, bool inside);
  void EnableTouch() { SetTouch(true); }
  void DisableTouch() { SetTouch(false); }
  void SetTouch(bool enabled);
  void AnimateLoop();
  void PlayHeartBeat();
  void StopHeartBeat();
  void OnGhostHidden(engine::Vector2) { EnableTouch(); }
  void StopWhenBlack(float) { StopHeartBeat(); }
  Look looks_[3];
  ButtonState state = DEFAULT;
  // OnEnable listens to each of these names; a name added later has no effect before the next
  // enable.
  std::vector<std::string> messagesForEnableTouch{"SmallGaspoFinished", "AfterScare", "AfterSpotted",
                                                  "Switched Room", "GhostRevealed"};
  bool touchEnabled_ = true;
  engine::Ref<VictimContainer> victimContainer_;
  PosePlayer poses_{*this};
};

}  // namespace Hushwick
