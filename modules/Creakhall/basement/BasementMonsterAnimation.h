#pragma once
// How the monster moves: it sleeps, wakes with a scream, and dances as wildly as its song wants it. It pulls
// a face for each part that is pulled, blinks, and does something of its own while nobody plays. What its
// clips do is corrected here where fingers hold it.
#include "engine/animation/Animation.h"
#include "modules/Creakhall/basement/Instruments.h"

namespace Creakhall {

class BasementMonsterStartTeeth;

class BasementMonsterAnimation : public MonsterSubComponent<BasementMonster> {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void Tick() override;
  void LateTick() override;

  void WakeUp();
  void Poke();
  void SpinBrainReaction(int nextSong);
  void PlayTeethReaction();
  void PlayAnimation(const std::string& clip, bool isReactionBreaker);  // none: nothing
  void SetReaction(const std::string& clip, bool play);
  bool IsPlayingIntroAnimation() const { return isPlayingIntroAnimation_; }

 private:
  // A clip that is blended over the others, on its own layer.
  struct AnimationReactionObject {
    void Fields(engine::FieldVisitor& f);
    void Blend(engine::Animation& player, bool allowed);
    std::string clip;
    int layer = 1;
    float weight = 1, crossFadeTime = 0.2f;
    Vector2 minMaxReactionWeight{0, 0.8f};
    std::vector<std::string> mixingTransformBones;  // none: all that the clip moves
    bool play = false;
  };
  // The face for a part that is pulled.
  struct DragReaction {
    engine::Ref<InteractionInstrumentDrag> instrument;
    std::string reaction;
    void Fields(engine::FieldVisitor& f) { f("instrument", instrument), f("reaction", reaction); }
  };
  struct AnimTrans {
    engine::Ref<engine::SceneObject> trans;
    Vector3 initPosition;
  };
  AnimationReactionObject* Find(const std::string& clip);
  float Length(const std::string& clip) const;
  void Loop(int song);
  void Break(const std::string& clip, float fade);
  void Blink();
  void BounceBreaker();
  void QuietJaw(float seconds);
  void FollowPulls();
  void TiltHead(float seconds);
  void TurnEyes(float seconds);
  void Idle(float seconds);
  bool IsAnyHeld(std::initializer_list<const InteractionInstrument*> parts) const;

  engine::Ref<engine::Animation> monsterAnimator;
  engine::Ref<BasementMonsterStartTeeth> startTeeth;
  std::string restFace;  // always plays, under all others: a face that nothing moves is at rest
  std::string idleStart, wakeupReaction, pokeGeneralReaction, brainSpinReaction, playTeethReaction,
      dragBothEyesReaction, eyeBlink, eyeBlinkSpecial;
  std::vector<std::string> bounces, bounceBreakers;  // one a song
  float beatsPerBounce = 2;
  std::vector<AnimationReactionObject> animationReactions;
  std::vector<DragReaction> dragReactions;  // left eye, right eye, left ear, right ear
  Vector2 nextBounceBreakerTime{15, 30}, nextEyeBlinkTime{5, 10}, nextSpecialEyeBlinkCount{4, 10};
  std::string m_main02_JNT_name = "m_main02_JNT", m_jawRoot_JNT_name = "m_jawLow_JNT";
  engine::Ref<IntereactionInstrumentEye> leftEyeInstrument, rightEyeInstrument;
  engine::Ref<InteractionInstrumentNose> noseInstrument;
  engine::Ref<InteractionInstrumentBlendShape> topLip, bottomLip, leftMouthSide, rightMouthSide;

  engine::Ref<engine::SceneObject> m_main02_JNT_;
  std::vector<AnimTrans> mouthAnimTrans_;
  engine::Ref<engine::AnimationState> loop_;
  std::string currentBounceBreaker_, currentBlink_;
  int song_ = -1, eyeBlinks_ = 0, nextSpecialEyeBlink_ = 0;
  bool isPlayingIntroAnimation_ = false;
  float reactionBreakerTime_ = 0, playTeethReactionTime_ = 0, mouthAnimWeight_ = 1, eyeDragHorizontal_ = 0,
        eyeDragWeight_ = 0, smoothMouthSideAngle_ = 0, canBlinkTimer_ = 0, nextEyeBlink_ = 0,
        nextBounceBreaker_ = 0, blinkTime_ = 0, bounceBreakerTime_ = 0;
  Quaternion mouthSideRotSmooth_;
  float eyeAnimWeights_[2] = {1, 1};
};

}  // namespace Creakhall
