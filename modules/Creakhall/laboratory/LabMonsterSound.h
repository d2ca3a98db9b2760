#pragma once
// The monster's clips say what is heard, and when a potion takes effect.
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Creakhall {

class LabMonsterSound : public Toolkit::MasterBehaviour {
 public:
  using Event = const std::string&;
  void PlayHit(Event event) const;
  void MonsterMove(Event event) const;
  void AtTable(Event event) const;
  void IdleLoop(Event event);
  void Reaction(Event event) const;
  void ApplyMixOnMonster(Event event) const;
  void PlayPoof() const;

 private:
  double lastHappyIdleTime_ = -kHappyPause;
  static constexpr double kHappyPause = 5;  // it doesn't sing all the time
};

// Hears the events of the clips that play on its object.
class LabMonsterAnimationEvents : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { monsterSound_ = Get<LabMonsterSound>(); }

 private:
  void PlayHit(std::string event) { monsterSound_->PlayHit(event); }
  void MonsterMove(std::string event) { monsterSound_->MonsterMove(event); }
  void AtTable(std::string event) { monsterSound_->AtTable(event); }
  void IdleLoop(std::string event) { monsterSound_->IdleLoop(event); }
  void Reaction(std::string event) { monsterSound_->Reaction(event); }
  void Wave() { monsterSound_->Reaction("happy"); }
  void PlayTransformationSound(std::string event);
  void ApplyMixResultOnMonsterEvent();
  engine::Ref<LabMonsterSound> monsterSound_;
};

}  // namespace Creakhall
