/*
 * Hands out copies of toy templates and takes them back, keeping count of both. A template moves
 * from free_ to a toy in activeToys_ when it is taken out, and returns when ToyDrag calls
 * RemoveToy at the end of its flight home. Each frame the box tells its toys whether they are near
 * the opening, which decides what happens when they are let go.
 */
#include "modules/Periodo/toys/ToyBox.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/game/Load.h"
#include "modules/Periodo/sounds/AudioManager.h"

using namespace engine;

namespace Periodo {

static const std::string kClip = "toyBoxClicked";

void ToyBox::Fields(FieldVisitor& f) {
  f("MaxToyAmmo", MaxToyAmmo), f("DELETE_RANGE", DELETE_RANGE), f("ToyTemplates", ToyTemplates);
  f("MagneticToys", MagneticToys), f("Opening", Opening);
  f("PlacementsForMagneticToys", PlacementsForMagneticToys);
}

void ToyBox::OnStart() {
  Get<Toolkit::STColliderButton>()->OnSTColliderButtonRelease.Add(this, &ToyBox::ShotRandomToy);
  // Ammo and free_ must be filled before the magnetic toy is placed, since that already takes from
  // both: of 3 toys, 2 are then left to shoot.
  ammo_ = MaxToyAmmo;
  free_ = ToyTemplates;
  AudioManager::PreLoad("toyPick");
  Ref<BlobController> blob = BlobController::Instance();
  if (!blob) return;
  if (blob->MainDescription->Magnetic ||
      (blob->StatusData().EffectVoltage >= BlobStatusData::VoltageLimit && !blob->IsGas()))
    PlaceMagneticToy();
}

Ref<ToyDrag> ToyBox::TakeOut(size_t freeTemplate, const Vector3& at) {
  const Ref<SceneObject> original = free_[freeTemplate];
  // While its toy is out a template can't be drawn again. The erase shifts the later ones, so an
  // index into free_ holds only until the next call.
  free_.erase(free_.begin() + static_cast<std::ptrdiff_t>(freeTemplate));
  Ref<SceneObject> toy = InstantiateAt(original.Get(), at, {}, SceneRoot());
  Ref<ToyDrag> drag = toy->Get<ToyDrag>();
  drag->Template = original;
  drag->Box = this;
  activeToys_.push_back(drag);
  --ammo_;
  return drag;
}

void ToyBox::PlaceMagneticToy() {
  if (MagneticToys.empty() || PlacementsForMagneticToys.empty()) return;
  // These are indices into ToyTemplates but are used on free_, which works only while free_ is
  // still the full list in its first order, as in OnStart.
  const int toy = MagneticToys[static_cast<size_t>(Random::Range(0, static_cast<int>(MagneticToys.size())))];
  const int place = Random::Range(0, static_cast<int>(PlacementsForMagneticToys.size()));
  TakeOut(static_cast<size_t>(toy), PlacementsForMagneticToys[static_cast<size_t>(place)]->Position());
}

bool ToyBox::IsNearOpening(const Vector3& at) const {
  const Vector3 opening = Opening->Position();
  // The height test matters only for a DELETE_RANGE above 4: at 6, a point 5 straight below the
  // opening is within range but still too low.
  return at.y - opening.y > -4 && Distance(at.XY(), opening.XY()) < DELETE_RANGE;
}

void ToyBox::ShotRandomToy(Toolkit::STColliderButton*, Toolkit::STTouch*) {
  Ref<BlobController> blob = BlobController::Instance();
  const bool isBlocked = std::any_of(activeToys_.begin(), activeToys_.end(), [&](const Ref<ToyDrag>& toy) {
    return toy && toy->Draging && IsNearOpening(toy->Owner().Position());
  });
  if (isBlocked || (blob && IsNearOpening(blob->Position()))) return;
  Ref<Animation> animation = Get<Animation>();
  // Taps are ignored until the clip is nearly through. An empty box still plays it, because the
  // ammo is checked later.
  if (animation->IsPlaying(kClip) && animation->State(kClip)->NormalizedTime() < 0.99f) return;
  animation->Rewind(kClip);
  animation->Play(kClip);
  const std::shared_ptr<BlobStatusData>& status = *BlobController::savedStatusData;
  if (ammo_ < 1 || free_.empty() || (status && status->Exploded)) return;
  Ref<ToyDrag> toy =
      TakeOut(static_cast<size_t>(Random::Range(0, static_cast<int>(free_.size()))), Opening->Position());
  B2D::SetLinearVelocity(toy->Body(), {-10, 10});
  B2D::SetAngularVelocity(toy->Body(), 5);
  AudioManager::Play("toyPick");
}

void ToyBox::OnFrame() {
  for (const Ref<ToyDrag>& toy : activeToys_)
    if (toy) toy->DestoyOnDrop = IsNearOpening(toy->Owner().Position());
}

void ToyBox::RemoveToy(ToyDrag& toy) {
  std::erase_if(activeToys_, [&](const Ref<ToyDrag>& one) { return one == &toy; });
  ammo_ = std::min(ammo_ + 1, MaxToyAmmo);
  // Goes to the end, so free_ no longer has the order of ToyTemplates.
  free_.push_back(toy.Template);
  AudioManager::Play("toyPick");
}

}  // namespace Periodo
