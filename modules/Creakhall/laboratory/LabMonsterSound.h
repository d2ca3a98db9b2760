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
  double _lastHappyIdleTime = -kHappyPause;
  static constexpr double kHappyPause = 5;  // it doesn't sing all the time
};

// Hears the events of the clips that play on its object.
class LabMonsterAnimationEvents : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { _monsterSound = Get<LabMonsterSound>(); }

 private:
  void PlayHit(std::string event) { _monsterSound->PlayHit(event); }
  void MonsterMove(std::string event) { _monsterSound->MonsterMove(event); }
  void AtTable(std::string event) { _monsterSound->AtTable(event); }
  void IdleLoop(std::string event) { _monsterSound->IdleLoop(event); }
  void Reaction(std::string event) { _monsterSound->Reaction(event); }
  void Wave() { _monsterSound->Reaction("happy"); }
  void PlayTransformationSound(std::string event);
  void ApplyMixResultOnMonsterEvent();
  engine::Ref<LabMonsterSound> _monsterSound;
};

}  // namespace Creakhall
