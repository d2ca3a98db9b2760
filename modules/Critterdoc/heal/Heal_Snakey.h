#pragma once
// An egg that wants to be opened: every tap brings another crack.
#include "engine/physics2d/Colliders2D.h"
#include "modules/Critterdoc/heal/HealingGame.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/tools/Bubbles.h"

namespace Critterdoc {

// Walls beside the screen, whatever its shape.
void PlaceWalls(const engine::Ref<engine::BoxCollider2D>& left,
                const engine::Ref<engine::BoxCollider2D>& right);

class Heal_Snakey : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;

 private:
  void EnableCrack(EggPiece& thisCrack);
  engine::Routine FinishSnake();
  void Tilt();
  engine::Ref<engine::BoxCollider2D> LeftWall, RightWall;
  Sounds crackSound;
  engine::Ref<engine::AudioClip> whistleSound;
  engine::Ref<engine::AudioSource> EggCrashSource, MyAudio;
  engine::Ref<engine::SceneObject> wholeEgg, PushAwayObj;
  engine::Ref<engine::ParticleSystem> crackParticles;
  std::vector<engine::Ref<SpriteAnimsHelper>> OrmSprites;
  int PiecesLeftForFinish = 0, eggPiecesAmount_ = 0;
  std::vector<engine::Ref<EggPiece>> eggPieces_;  // the highest first
  bool busy_ = false;
};

}  // namespace Critterdoc
