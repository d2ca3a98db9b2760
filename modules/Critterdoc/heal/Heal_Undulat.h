#pragma once
// A budgie covered in chewing gum, which is pulled off strand by strand.
#include "engine/particles/ParticleSystem.h"
#include "modules/Critterdoc/heal/HealingGame.h"
#include "modules/Critterdoc/sounds/Sounds.h"

namespace Critterdoc {

class Heal_Undulat : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchHold(const VTouch& touch) override { OnTouchMove(touch); }
  void OnTouchFinish(const VTouch& touch) override;
  void MyTouchTest(VTouch& touch) override;

 private:
  void MoveStrand(const VTouch& touch);
  void Snap();
  void Splash() const;
  float PlayBoth(const char* clip);  // how long the gum's takes
  void SayAt(const engine::Ref<engine::AudioClip>& clip, float pitch, float delay = 0);
  engine::Routine PlayIdle(float waitTime);
  engine::Routine Chirp(float waitTime);
  engine::Routine TuggummiGoBack();
  engine::Routine FinishScene();
  // The strand: as a whole, where it sticks, its tip, its middle; and where one can be pulled out.
  engine::Ref<engine::SceneObject> TuggummiObj, TuggummiRootJoint, TuggummiSpetsJoint, TuggummiScaleJoint,
      TuggummiGrabSpot, BirdTransform;
  std::vector<engine::Ref<engine::SceneObject>> BigGumParts;  // by pulls that are left, like the next two
  std::vector<float> birdHeighOffsets;
  Sounds Chirps;
  engine::Ref<engine::ParticleSystem> GumParticle, GumSplats;
  engine::Ref<engine::Animation> BirdAnim, GumAnim;
  engine::Ref<engine::AudioClip> GumPick, GumSound, ChirpLong;
  float sizeToPick = 2;
  int stepsToFinish = 5;
  float distToPull = 0;
  engine::Vector3 TuggummiSpetsLocalStartPos, birdSavePos_;
  bool grabbed_ = false, gumBusy_ = false;
};

}  // namespace Critterdoc
