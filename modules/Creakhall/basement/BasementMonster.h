#pragma once
// A big head. The first touch wakes it; from then on its eyes, ears, nose, mouth, teeth, skull and brain are
// an instrument, for as many fingers as there are.
#include "modules/Creakhall/basement/BasementMonsterAnimation.h"
#include "modules/Creakhall/basement/BasementMonsterRendering.h"
#include "modules/Creakhall/basement/Instruments.h"
#include "modules/Creakhall/basement/TeethPlayer.h"

namespace Creakhall {

// Says which part each finger plays.
class BasementMonsterInteraction : public MonsterSubComponent<BasementMonster> {
 public:
  using STTouch = Toolkit::STTouch;
  using Instrument = engine::Ref<InteractionInstrument>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;
  bool HasInstrumentTouch() const { return !activeTouchInstruments_.empty(); }
  void BrainReset();

  engine::Ref<TeethPlayer> teethPlayer;
  bool instrumentsAreActive = false;  // it is awake

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void TryWakeUpMonster(const STTouch& touch);
  void TakeTouch(STTouch& touch);
  void FollowInstruments();
  void FollowTeeth();
  Instrument GetInteractionInstrument(const STTouch& touch) const;
  Instrument Nearest(const STTouch& touch) const;

  STTouchPriorityEnum touchPriority = STTouchPriorityEnum::Prio8;
  float maxTouchDistance = 0.08f;  // of the screen, to a part that wasn't hit
  int touchesBeforeActive = 1;
  engine::Ref<engine::Collider3D> wakeUpCollider;
  std::vector<Instrument> interactionInstruments;  // in the order in which they lie over each other
  std::vector<Instrument> activeTouchInstruments_;
  std::vector<engine::Ref<STTouch>> activeTeethTouches_;
  AudioManager::Source snoring_;
};

class BasementMonster : public Monster {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;

  BasementMonsterBoneHookup monsterBoneHookup;
  BasementMonsterInteraction monsterInteraction;
  BasementMonsterAnimation monsterAnimation;
  BasementMonsterRendering monsterRendering;
};

}  // namespace Creakhall
