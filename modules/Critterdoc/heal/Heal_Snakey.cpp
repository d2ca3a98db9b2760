/*
 * Cracks an egg tap by tap, and lets it fall apart when enough pieces are cracked. OnStart sorts
 * the pieces by height, and both the choice of the next crack and the tilt at the end rely on that
 * order. A tap goes from OnTouchBegin to EnableCrack, which counts down and starts FinishSnake.
 * There all cracks are shown, the whole egg is hidden, and the pieces are tilted before physics
 * takes them over.
 */
#include "modules/Critterdoc/heal/Heal_Snakey.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;

namespace Critterdoc {

void PlaceWalls(const Ref<BoxCollider2D>& left, const Ref<BoxCollider2D>& right) {
  for (const Ref<BoxCollider2D>& wall : {left, right}) {
    if (!wall) continue;
    Vector3 place = wall->Owner().Position();
    float half = wall->Size().x / 2;
    // Moved outwards by half the collider's width: a right edge at 5 and a width of 2 give x = 6.
    place.x = wall == left ? LeftEdge(place.z) - half : RightEdge(place.z) + half;
    wall->Owner().SetPosition(place);
  }
}

void Heal_Snakey::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("LeftWall", LeftWall), f("RightWall", RightWall), f("crackSound", crackSound),
      f("whistleSound", whistleSound), f("EggCrashSource", EggCrashSource), f("wholeEgg", wholeEgg),
      f("PushAwayObj", PushAwayObj), f("crackParticles", crackParticles), f("OrmSprites", OrmSprites),
      f("PiecesLeftForFinish", PiecesLeftForFinish);
}

void Heal_Snakey::OnStart() {
  Touchable_Abstract::OnStart();
  // Both tests are off, because the colliders of the pieces decide in OnTouchBegin what was hit.
  TouchPosTest = TouchDepthTest = TouchTest::kNone;
  MyAudio = Get<AudioSource>();
  eggPieces_ = World::FindAll<EggPiece>();
  std::stable_sort(eggPieces_.begin(), eggPieces_.end(), [](const auto& a, const auto& b) {
    return a->Owner().Position().y > b->Owner().Position().y;
  });
  // Some cracks may stay unmade: with 12 pieces and PiecesLeftForFinish at 2, the tenth crack
  // starts the ending.
  eggPiecesAmount_ = static_cast<int>(eggPieces_.size()) - PiecesLeftForFinish;
  PlaceWalls(LeftWall, RightWall);
}

// A piece that is cracked already passes the tap on to the highest that isn't.
void Heal_Snakey::OnTouchBegin(const VTouch& touch) {
  if (busy_) return;
  auto isHidden = [](const Ref<EggPiece>& piece) { return !piece->MyMR->Enabled(); };
  auto hit = std::find_if(eggPieces_.begin(), eggPieces_.end(), [&](const Ref<EggPiece>& piece) {
    // The finger is projected to the depth of the piece that is tested, as the pieces need not
    // share one.
    return piece->myCollider->OverlapPoint(WorldPoint(touch.position, piece->Owner().Position().z).XY());
  });
  if (hit == eggPieces_.end()) return;
  if (!isHidden(*hit)) hit = std::find_if(eggPieces_.begin(), eggPieces_.end(), isHidden);
  if (hit != eggPieces_.end()) EnableCrack(**hit);
}

void Heal_Snakey::EnableCrack(EggPiece& thisCrack) {
  Say(MyAudio, crackSound);
  thisCrack.MyMR->SetEnabled(true);
  if (thisCrack.MyPS) thisCrack.MyPS->Play();
  if (--eggPiecesAmount_ < 1) StartRoutine(FinishSnake());
}

// The higher, the more.
void Heal_Snakey::Tilt() {
  constexpr float kMost = 10;
  for (size_t i = 0; i < eggPieces_.size(); ++i) {
    SceneObject& piece = eggPieces_[i]->Owner();
    // Of four pieces the highest turns by up to 10 degrees either way, the lowest by up to 2.5.
    float most = kMost * (1 - static_cast<float>(i) / static_cast<float>(eggPieces_.size()));
    piece.SetParent(MirelNavigation::SceneObjectUtil::RootTransform());
    piece.Rotate({0, 0, Random::Range(-most, most)});
  }
}

Routine Heal_Snakey::FinishSnake() {
  BlockInput();
  busy_ = true;
  // The ending can start with pieces still uncracked, so the rest are shown before the whole egg
  // goes.
  for (const Ref<EggPiece>& piece : eggPieces_) piece->MyMR->SetEnabled(true);
  if (wholeEgg) wholeEgg->SetActive(false);
  co_await Seconds(0.25f);
  Tilt();
  Say(MyAudio, crackSound);
  if (crackParticles) crackParticles->Play();
  co_await Seconds(0.5f);
  if (EggCrashSource) EggCrashSource->Play();
  for (const Ref<EggPiece>& piece : eggPieces_) piece->MyRB2D->SetIsKinematic(false);
  co_await Seconds(1);
  Say(MyAudio, whistleSound);
  for (const Ref<SpriteAnimsHelper>& snake : OrmSprites) snake->Play({});
  co_await Seconds(1);
  if (PushAwayObj) PushAwayObj->SetActive(false);
  co_await Seconds(1.5f);
  GoToFeeding();
}

}  // namespace Critterdoc
