/*
 * Declares the two steps of brushing teeth: a button that is squeezed once and hands over to the
 * object in interactiveToothbrush, and the brush that wears down each JunkBetweenTeeth it found at
 * its start. The two share no state beyond that reference.
 */
#pragma once
// The guinea pig's teeth: a tube gives its paste, then the brush takes away what sticks between them.
#include "engine/animation/Animation.h"
#include "engine/particles/ParticleSystem.h"
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/gui/GUI_Button_Abstract.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/tools/Cotton.h"

namespace Critterdoc {

// Adds nothing to Wearing, but as a type of its own it lets the brush find just these pieces with
// FindAll.
class JunkBetweenTeeth : public Wearing {};

class Toothbrush : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch& touch) override;
  void MyTouchTest(VTouch& touch) override;

 private:
  void brushJunks(float way);
  void TakeAway(JunkBetweenTeeth& junk);
  engine::Routine TwinkleTwinkle();
  // Nearness to a piece is measured from Tip, not from the brush's own position. Of GoOutPos only
  // the position is used.
  engine::Ref<engine::SceneObject> Tip, GoOutPos;
  std::vector<engine::Ref<engine::ParticleSystem>> particles;
  engine::Ref<engine::AudioClip> JunkAway;
  Sounds PickToothbrush, Twinkle;
  engine::Ref<engine::AudioSource> MyAudio;
  engine::Ref<engine::Animation> MyAnim;
  // Never shortened: entries of destroyed pieces turn null, so check each before use.
  std::vector<engine::Ref<JunkBetweenTeeth>> Junks;
  // Pieces not yet taken, hence not the size of Junks.
  int amountOfJunk_ = 0;
  bool busy_ = false;
};

class ToothPasteButton : public GUI_Button_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override { UpdateScreenPosFromWorld(); }

 private:
  void NotifyTouchBegin() override;
  void NotifyTouchFinish() override;
  engine::Routine KillToothPasteTube(float waitTime);
  engine::Ref<engine::SceneObject> interactiveToothbrush, GUIToothBrush;
  engine::Ref<engine::Mesh> SqueezedMesh;
  engine::Ref<engine::MeshRenderer> ToothPasteMF;
  engine::Ref<engine::AudioClip> AwayAudioClip;
  float awayAudioDelay = 0;
  // Also found while inactive. If there is none, a touch does nothing.
  engine::Ref<SpriteAnimsHelper> MySpriteAnim;
  bool isSqueezed_ = false;
};

}  // namespace Critterdoc
