/*
 * Animates the trunk's looks and the things that vanish in it. Bulges are handed out by AddPoint
 * and steered by whoever holds them; each tick moves them, drops the finished ones, writes the
 * rest into the material's slots and then lets the nozzle flap. The suction part lends an object
 * other materials: OnSuctionStart swaps them in, Suction pulls them towards a point behind the
 * nozzle, and OnSuctionEnd puts the originals back, so the calls must come in that order.
 */
#include "modules/Creakhall/kitchen/vacuum/KitchenVacuumHose.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/kitchen/vacuum/KitchenVacuum.h"

using namespace engine;

namespace Creakhall {

void KitchenVacuumSubComponent::Init() { vacuum = &*trans->Get<KitchenVacuum>(); }

// --- Bulges

void KitchenVacuumHose::HosePoint::FollowCurve(const Curve& curve) {
  // Only the address is kept, so the curve must outlive the bulge's use of it.
  followedCurve = &curve;
  followCurveTime = 0;
  speed = 0;
}

// The place is kept, so it turns round where it is. At speed 4 the whole way takes 0.25 seconds,
// and from the middle 0.125.
void KitchenVacuumHose::HosePoint::InvertDirection() {
  isSuction = !isSuction;
  followedCurve = nullptr;
  speed = 4;
}

bool KitchenVacuumHose::HosePoint::HasReachedEnd() const {
  // On a curve only the time counts, wherever the curve has left the bulge.
  if (followedCurve) return followCurveTime > followedCurve->Duration();
  return isSuction ? place >= 1 : place <= 0;
}

// A new bulge starts at size 0 and swells towards the given scale. It waits at its starting end
// until the caller sets a speed or a curve.
KitchenVacuumHose::Point KitchenVacuumHose::AddPoint(float scale, bool isSuction) {
  // The slots in positions_ and in the material number kMostPoints, so a further bulge is refused
  // and callers must expect null.
  if (hosePoints_.size() >= kMostPoints) return nullptr;
  const Point point = hosePoints_.emplace_back(std::make_shared<HosePoint>());
  point->scaleTarget = scale;
  point->isSuction = isSuction;
  point->place = isSuction ? 0 : 1;
  return point;
}

void KitchenVacuumHose::Move(HosePoint& point) const {
  const float seconds = Time::DeltaTime();
  if (point.followedCurve)
    point.SetTime((*point.followedCurve)(point.followCurveTime += seconds));
  else
    point.place = Clamp01(point.place + point.speed * seconds * (point.isSuction ? 1 : -1));
  // Shrinking takes half the rate of growing: in a step of 0.02 seconds it closes 0.1 of the gap
  // instead of 0.2. The clamp keeps a long frame from overshooting.
  point.scale = Lerp(point.scale, point.scaleTarget, Clamp01(seconds * (point.scaleTarget == 0 ? 5 : 10)));
}

Vector3 KitchenVacuumHose::PlaceOf(float share) const {
  // With five transforms a share of 0.6 gives 2.4, which is 0.4 of the way from the third to the
  // fourth. A share of 1 gives 4, so the start is capped at 3 to leave a next one. At least two
  // transforms are needed.
  const float way = Clamp01(share) * static_cast<float>(transforms.size() - 1);
  const size_t from = std::min(static_cast<size_t>(way), transforms.size() - 2);
  return Lerp(transforms[from]->Position(), transforms[from + 1]->Position(), way - static_cast<float>(from));
}

void KitchenVacuumHose::Tick() {
  for (const Point& point : hosePoints_) Move(*point);
  // Without a curve, a bulge at its end stays until its size has settled within 0.01 of the
  // target. Erasing closes the gaps, so the live ones fill the slots from 0.
  std::erase_if(hosePoints_, [](const Point& point) {
    return point->HasReachedEnd() &&
           (point->followedCurve || std::abs(point->scale - point->scaleTarget) < 0.01f);
  });
  Material& material = targetRenderer->OwnMaterial();
  for (size_t i = 0; i < kMostPoints; ++i) {
    static constexpr const char* kSlots[] = {"_DeformPosition0", "_DeformPosition1", "_DeformPosition2"};
    Vector4& slot = positions_[i];
    if (i < hosePoints_.size()) {
      const Vector3 place = PlaceOf(hosePoints_[i]->place);
      slot = {place.x, place.y, place.z, hosePoints_[i]->scale};
    } else {
      // Only the size fades; the place stays, so a swelling sinks where it last was.
      slot.w = Lerp(slot.w, 0, Clamp01(10 * Time::DeltaTime()));
    }
    material.SetVector(kSlots[i], slot);
  }
  Flap();
}

void KitchenVacuumHose::Flap() {
  const float seconds = Time::DeltaTime();
  const bool isOn = vacuum->IsVacuumOn();
  // Flapping sets in fast and dies down slowly, at rates 10 and 2.
  vaccumingFlappingLerp_ = Lerp(vaccumingFlappingLerp_, isOn ? 1 : 0, Clamp01(seconds * (isOn ? 10 : 2)));
  const Vector3 tip = vacuum->nozzleTip->Position();
  Material& material = targetRenderer->OwnMaterial();
  material.SetVector("_FlapDeformPosition", {tip.x, tip.y, tip.z, 0});
  const bool sucks = vacuum->vacuumDirection == VacuumStates::Suck;
  // The sign of the time turns the flaps' direction. The third value grows from 1 at rest to 4 at
  // full strength.
  material.SetVector("_FlapTimeStrengthDistance", {sucks ? -flapTime_ : flapTime_, vaccumingFlappingLerp_,
                                                   1 + 3 * Clamp01(vaccumingFlappingLerp_), 0});
  // The phase is summed up step by step, so a change of pace doesn't make it jump. At full
  // strength it gains 50 a second, or 60 when clogged.
  flapTime_ += seconds * 50 * Clamp01(vaccumingFlappingLerp_) * (vacuum->IsClogged() ? 1.2f : 1);
}

// --- What vanishes in it

void KitchenVacuumSuctionRendering::Fields(FieldVisitor& f) {
  f("materials", materials), f("suctionSizeCurve", suctionSizeCurve);
  f("suctionLoopCurve", suctionLoopCurve);
}

void KitchenVacuumSuctionRendering::Setup() {
  // Suction writes into these materials, so the trunk works on copies and leaves the assigned ones
  // alone.
  for (MaterialTranslator& one : materials) one.suctionVersion = one.suctionVersion->Copy();
}

const KitchenVacuumSuctionRendering::MaterialTranslator* KitchenVacuumSuctionRendering::GetTranslatedMaterial(
    const Material& material) const {
  // Compares shaders, not materials, so one entry serves all materials of a shader, and the first
  // match wins.
  const auto found = std::ranges::find_if(materials, [&](const MaterialTranslator& one) {
    return one.material->GetShader() == material.GetShader();
  });
  return found == materials.end() ? nullptr : &*found;
}

ISuctionable* KitchenVacuumSuctionRendering::OnSuctionStart(SceneObject& object) {
  suctionedTrans_ = &object;
  suctionTime_ = 0;
  // Renderers with no material or no matching entry keep their looks and are not recorded.
  for (const Ref<Renderer>& renderer : object.GetAllBelow<Renderer>()) {
    const Ref<Material> material = renderer->SharedMaterial();
    const MaterialTranslator* translator = material ? GetTranslatedMaterial(*material) : nullptr;
    if (!translator) continue;
    translatedMaterials_.push_back({renderer, material, translator->suctionVersion});
    renderer->SetSharedMaterial(translator->suctionVersion);
  }
  return this;
}

void KitchenVacuumSuctionRendering::OnSuctionEnd() {
  // A renderer may have gone in the meantime, hence the test. Clearing the list makes a second
  // call harmless to the materials.
  for (const TranslatedMaterial& one : translatedMaterials_)
    if (one.renderer) one.renderer->SetSharedMaterial(one.originalMaterial);
  translatedMaterials_.clear();
  suctionedTrans_ = nullptr;
}

// It vanishes against the way that the nozzle looks.
void KitchenVacuumSuctionRendering::Suction(const Vector3& position, const Vector3& direction) {
  // The target moves 0.5 behind the position by 0.15 seconds and 3 behind by 0.45.
  const Vector3 target = position - direction.Normalized() * suctionSizeCurve(suctionTime_);
  // Maps the loop's -1 to 1 onto 0.5 to 1, so the pulse never drops to nothing; 0 gives 0.75.
  const float pulse = 0.5f + 0.5f * Clamp01(suctionLoopCurve(static_cast<float>(Time::Now())) * 0.5f + 0.5f);
  for (const TranslatedMaterial& one : translatedMaterials_) {
    const Vector3 place = one.renderer->Owner().InverseTransformPoint(target);
    one.materialInstance->SetVector("_LocalPosition", {place.x, place.y, place.z, pulse});
  }
  suctionTime_ += Time::DeltaTime();
  // Past the curve's end the object is switched off. OnSuctionEnd gives back only its materials,
  // so switching it on again is up to the caller.
  if (suctionTime_ > suctionSizeCurve.Duration()) suctionedTrans_->SetActive(false);
}

}  // namespace Creakhall
