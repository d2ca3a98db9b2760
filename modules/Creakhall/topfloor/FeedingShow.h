#pragma once
// The meal that ends each puzzle: the sky changes, everybody eats, the travellers show what they have learnt,
// and the puzzle is carried away.
#include "engine/animation/Animation.h"
#include "modules/Creakhall/topfloor/MagicObject.h"

namespace Creakhall {

// A colour over the whole view.
class TopFloorEndOfSequenceFadingQuad : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("fadeCurve", fadeCurve); }
  void Setup() override;
  void Tick() override;
  void FadeFromAndToColor(const engine::Color& from, const engine::Color& to, float seconds);
  void FadeToColor(const engine::Color& color, float seconds) {
    FadeFromAndToColor(color_.a > 0 ? color_ : color.WithAlpha(0), color, seconds);
  }
  void FadeOut(float seconds) { FadeFromAndToColor(color_, color_.WithAlpha(0), seconds); }
  void Hide();
  bool IsFadingDone() const { return share_ >= 1; }

 private:
  void Show(const engine::Color& color);
  engine::Curve fadeCurve = engine::Curve::Ease(0, 1);
  engine::Ref<engine::SpriteRenderer> renderer_;
  engine::Color color_, from_, to_;
  float share_ = 1, seconds_ = 1;
};

// What is seen in the sky meanwhile. It may move by a clip, change the view's width, and tint the room.
class TopFloorEndOfSequenceParticles : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("fieldOfView", fieldOfView), f("overlayColor", overlayColor);
  }
  void Init() override;
  void LateSetup() override { Owner().SetActive(false); }
  void Tick() override;
  void StartSequence();
  void FadeOutSequence() { fadeOut_ = 0; }
  void StopSequence();

 protected:
  std::vector<engine::Ref<engine::ParticleSystem>> particles_;

 private:
  float fieldOfView = 0;  // 0: as it is
  engine::Color overlayColor{1, 1, 1, 0};
  engine::Ref<engine::Animation> animation_;  // may be none
  float usualView_ = 0, fadeIn_ = -1, fadeOut_ = -1;
};

// Toys of one material, which knows where they are.
class TopFloorPrimitiveParticles : public TopFloorEndOfSequenceParticles {
 public:
  void Tick() override;
};

// One of the shows: a colour, and what flies in it.
class TopFloorEndOfSequence : public Toolkit::MasterBehaviour {
 public:
  enum class State { None, Intro, Middle, Outro };
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void StartShow();
  void EndShow();
  bool IsOver() const { return state_ == State::None; }
  TopFloorSequenceType sequenceType = TopFloorSequenceType::Spacial;

 private:
  void ShowMiddle();
  void UncoverRoom();
  engine::Color backgroundColor{0.1f, 0.05f, 0.3f, 1};
  float fadeTime = 4;
  std::vector<engine::Ref<TopFloorEndOfSequenceParticles>> particles;
  State state_ = State::None;
  bool frontFaded_ = false;
};

class TopFloorEndOfSequenceManager : public Toolkit::MasterBehaviour {
 public:
  enum class State {
    None,
    StartingEndSequence,
    Eating,
    FoodDisappearing,
    TravellersStoppingEating,
    TravellersShowingPattern,
    StoppingEndSequence,
    DoingEndingRitual
  };
  void Fields(engine::FieldVisitor& f) override;
  void LateTick() override;
  void StartSequence(TopFloorSequenceType sequenceType, TopFloorMonsterEatingOption eatingOption);
  void StopSequence();
  engine::Ref<TopFloorEndOfSequenceFadingQuad> fadingQuadBack, fadingQuadFront, overlayLightingQuad;

 private:
  void SetState(State state);
  void Enter();
  void Follow();
  void CarryAway();
  std::vector<engine::Ref<TopFloorEndOfSequence>> sequences;
  std::vector<float> startDelays;  // seconds, by state
  engine::Ref<TopFloorEndOfSequence> sequence_;
  TopFloorMonsterEatingOption eatingOption_ = TopFloorMonsterEatingOption::SendOutEyes;
  State state_ = State::None;
  float platesOnAirTime = 0.5f, platesOnTableTime = 1.4f;  // seconds of the ending ritual
  float stateTime_ = 0, ritualTime_ = 0;
  bool entered_ = false;
};

}  // namespace Creakhall
