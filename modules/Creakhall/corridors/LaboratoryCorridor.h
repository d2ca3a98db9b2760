#pragma once
// The jungle before the laboratory: flowers that sing a note each, and somebody who hangs in the tree.
#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/Colliders3D.h"
#include "modules/Creakhall/monsters/Monster.h"
#include "modules/Creakhall/props/Interactible.h"

namespace Creakhall {

class OpenCloseInteractible;

// A note for each blossom.
class JungleFlower : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("colliders", colliders), f("notes", notes); }
  void Init() override;
  int GetColliderIndexOnTouch(const Toolkit::STTouch& touch) const;  // -1: none
  int NoteOf(int index) const { return noteIndexes_[static_cast<size_t>(index)]; }
  engine::SphereCollider3D& Blossom(int index) const { return *colliders[static_cast<size_t>(index)]; }

 private:
  std::vector<engine::Ref<engine::SphereCollider3D>> colliders;
  std::vector<std::string> notes;
  std::vector<int> noteIndexes_;
};

class JungleFlowerManager : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  bool Sing(const Toolkit::STTouch& touch);
  std::vector<engine::Ref<Toolkit::SAEffect>> soundEffectsOnTouch;  // by note
  engine::Ref<engine::ParticleSystem> particlesOnTouch, pollenOnTouch;
  engine::Ref<OpenCloseInteractible> window;  // its draught blows the pollen away
  std::vector<engine::Ref<JungleFlower>> jungleFlowers;
  int transposeNote = 0;
  std::vector<engine::Ref<Toolkit::STTouch>> activeTouches_;
};

class TreeMonster : public Monster {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("monsterLookAt", monsterLookAt), f("lookAtOffset", lookAtOffset);
  }
  void Init() override { InitSubComponent(monsterLookAt); }
  void Setup() override;
  MonsterLookAt monsterLookAt;

 private:
  engine::Vector3 lookAtOffset;
};

// Touched, it is startled and drops; then it climbs up again.
class TreeMonsterAnimation : public SimpleAnimationInteractible {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnTouchStart(STTouch* touch) override;
  void Tick() override;

 private:
  engine::Ref<engine::AnimationClip> animOnTouch, animClimb, animIdle, treeAnimOnTouch;
  engine::Ref<engine::Animation> treeAnimation;
  engine::Ref<Toolkit::SAEffect> soundEffect;
  float crossFadeTime = 0.1f, waitForNextAnimation_ = 0, lookAtT_ = 1;
  double timeToTouchAgain_ = 0;
};

}  // namespace Creakhall
