/*
 * Flies a row of water points from the hose nozzle, tests them against the plant and the water
 * surface, and shows them as one line. Stream marks the frame as fed and adds a point when one is
 * due; Tick then moves, judges and draws the points and clears that mark, so feeding has to come
 * before Tick in each frame. A stream that is no longer fed lets its points run out and then
 * disables itself. When an impact on the plant begins, the hose is told at which point to cut, and
 * CopyStreamFromPoint can carry the older points on in another stream.
 */
#include "modules/Greenvat/stations/watertank/WaterTankHoseWaterStream.h"

#include <algorithm>
#include <utility>

#include "modules/Greenvat/effects/ParticleSystemHub.h"
#include "modules/Greenvat/stations/watertank/WaterTankController.h"
#include "toolkit/motion/SoftClamp.h"

using namespace engine;

namespace Greenvat {

static constexpr float kShallow = 0.35f;

void WaterTankHoseWaterStream::Setup(WaterTankHose& hose, Ref<LineRenderer> line) {
  hose_ = &hose;
  lineRenderer_ = std::move(line);
  Enable(false);
}

// Switching on clears the stream just as switching off does, so points must be copied in after
// this call. The 100 seconds make the first point due at once for any shorter waterPeriod.
void WaterTankHoseWaterStream::Enable(bool on) {
  used = on;
  streamed_ = hasStreamedAtLeastOnce_ = ignorePlantCollision_ = isImpactingOnPlant = hasImpactedOnWater =
      false;
  overallWidth_ = impactingOnPlantTime_ = 0;
  sinceSpawn_ = 100;
  streamPoints_.clear();
  lineRenderer_->Owner().SetActive(on);
}

// The mark is set before the early return, so a frame between two points still counts as fed and
// the line stays joined to the nozzle. A forced call skips the wait and launches at half speed:
// 2.5 instead of 5.
void WaterTankHoseWaterStream::Stream(bool forceWaterStream) {
  streamed_ = true;
  if (!forceWaterStream && sinceSpawn_ <= hose_->waterPeriod) return;
  sinceSpawn_ = 0;
  hasStreamedAtLeastOnce_ = true;
  const Vector3 gets = hose_->hoseVelocityInheritanceFactor, moves = hose_->velocity;
  const Vector3 speed =
      hose_->Ahead() * streamStrength + Vector3(gets.x * moves.x, gets.y * moves.y, gets.z * moves.z);
  streamPoints_.push_back({speed * (forceWaterStream ? 0.5f : 1.0f), hose_->Nozzle()});
}

// Takes the points before the given index, which must not exceed the other stream's count. They
// are slowed more the newer they are: for 4 points the factors are 0.5, 0.4, 0.3 and 0.2. With
// nothing to copy the loop doesn't run, so there is no division by zero.
void WaterTankHoseWaterStream::CopyStreamFromPoint(const WaterTankHoseWaterStream& stream, size_t point) {
  for (size_t i = 0; i < point; ++i) {
    StreamPoint copy = stream.streamPoints_[i];
    copy.velocity = copy.velocity * (0.5f - 0.4f * static_cast<float>(i) / static_cast<float>(point));
    streamPoints_.push_back(copy);
  }
  streamStrength = stream.streamStrength;
  overallWidth_ = stream.overallWidth_;
  // Without the second flag a copy that was never fed would not disable itself once its points are
  // gone.
  ignorePlantCollision_ = hasStreamedAtLeastOnce_ = true;
}

// --- Each frame

void WaterTankHoseWaterStream::Move(StreamPoint& point, float seconds) const {
  const Bounds& tank = hose_->Tank().TankBounds();
  point.position += point.velocity * seconds;
  point.position.x =
      Toolkit::SoftClampPositional(point.position.x, {tank.Min().x - 2.5f, tank.Max().x + 2.5f}, 3);
  point.position.y = std::max(point.position.y, 0.0f);
}

// Widths and line both depend on whether the stream was fed, so the mark is cleared after them.
void WaterTankHoseWaterStream::Tick(float seconds) {
  sinceSpawn_ += seconds;
  time_ += seconds;
  SetWidth();
  const float surface = hose_->Tank().waterLevelPosition.y;
  if (streamPoints_.empty()) {
    impactingOnPlantTime_ = 0;
    isImpactingOnPlant = false;
    maxImpactOnCharacterY_ = surface;
  } else {
    Impact impact{.height = surface};
    for (StreamPoint& point : streamPoints_) Move(point, seconds);
    // Going backwards keeps the remaining indices valid when a point is erased, and lets Judge
    // look at the newer neighbour at i + 1.
    for (size_t i = streamPoints_.size(); i-- > 0;)
      if (Judge(i, seconds, impact) == Fate::Lands)
        streamPoints_.erase(streamPoints_.begin() + static_cast<ptrdiff_t>(i));
    Finish(impact, seconds);
  }
  ShowLine();
  if (!streamed_) hasImpactedOnWater = false;
  streamed_ = false;
  if (hasStreamedAtLeastOnce_ && streamPoints_.empty()) Enable(false);
}

// Treats a point and its newer neighbour as one piece of water. The landing height comes from the
// frame before; what this pass finds is kept in impact until Finish stores it.
WaterTankHoseWaterStream::Fate WaterTankHoseWaterStream::Judge(size_t i, float seconds, Impact& impact) {
  StreamPoint& point = streamPoints_[i];
  // Move holds points at 0 or above, so the minimum of 0.01 lets them land even when the surface
  // is at 0.
  const float height = std::max(maxImpactOnCharacterY_, 0.01f);
  const bool isNewest = i + 1 == streamPoints_.size();
  // A piece stays until both its ends are below the height. With height 1, ends at 0.8 and 1.4
  // remain, ends at 0.8 and 0.9 land.
  const bool hasLanded = point.position.y < height && (isNewest || streamPoints_[i + 1].position.y < height);
  if (!isNewest) {
    const Vector3 newer = streamPoints_[i + 1].position;
    Vector3 way(point.position.x - newer.x, point.position.y - newer.y, 0);
    // Two points at the same place would give a zero vector that can't be normalized.
    if (std::abs(way.y) < 1e-4f) way.y = -1;
    way = way.Normalized();
    const float depth = hose_->Plant().Movement().position.z;
    // The ray is put at the plant's depth and starts 50 units behind the newer point, so a
    // distance of 50 in Hits means that point.
    const Ray ray{Vector3(newer.x, newer.y, depth) - way * 50, way};
    if (hasLanded)
      hose_->Tank().Simulator().ApplyForceToObjectsInWater({newer, way}, 0.3f * point.velocity.Length());
    Vector3 where;
    if (Hits(ray, point, height, where)) {
      // The newest points are judged first, so start keeps the highest index that hits: with hits
      // at 5, 4 and 3 it is 5.
      if (!std::exchange(impact.hasHit, true)) impact.start = i;
      // This is still the state of the last frame, as Finish runs later. A first touch therefore
      // makes no sound and doesn't change the landing height yet.
      if (isImpactingOnPlant) {
        OnPlantHit(where);
        impact.height = where.y - 0.5f * hose_->Plant().Extents().y;
      }
      if (hasLanded) return Fate::Lands;
      // A point on the plant skips gravity and keeps its velocity until it falls below the landing
      // height.
      return Fate::HitsPlant;
    }
    if (hasLanded) {
      hasImpactedOnWater = true;
      if (i == 0) OnWaterHit(point, {newer, way}, height);
    }
  }
  if (hasLanded) return Fate::Lands;
  point.velocity.y += hose_->gravity * seconds;
  return Fate::Flies;
}

// Water that is not being fed, or was copied from a cut stream, passes the plant.
bool WaterTankHoseWaterStream::Hits(const Ray& ray, const StreamPoint& point, float height,
                                    Vector3& where) const {
  if (!streamed_ || ignorePlantCollision_) return false;
  const Bounds plant = hose_->Plant().GetBounds();
  float distance = 0;
  if (!plant.Raycast(ray, distance) || distance > 100) return false;
  where = ray.At(distance);
  const float top = plant.Max().y;
  // The margin at the side lets grazing water through: with extents.x 1, a hit 0.7 from the centre
  // counts and one at 0.9 doesn't.
  return height < top + 0.4f * plant.extents.y && point.position.y < top &&
         std::abs(plant.center.x - where.x) < 0.8f * plant.extents.x;
}

void WaterTankHoseWaterStream::OnPlantHit(const Vector3& where) {
  Sounds().PlayLoop("waterSprayPlant", waterSprayPlantLoopSource_, where);
  CharacterPlant& plant = hose_->Plant();
  // The loop sound is renewed for each hit, but a reaction has to wait until the voice is
  // available.
  if (!plant.Voice().Available(1)) return;
  const bool evolves = plant.NurtureEffects().WillEvolve(NurtureEffectType::Wet),
             likes = plant.Species().likesWater;
  plant.Events().Receive(evolves ? "MouthReactNiceOoo" : likes ? "MouthReactNiceMmm" : "MouthReactNiceAaa");
  plant.Voice().PlayVoice(evolves ? VoiceEffect::HappyEvolution
                          : likes ? VoiceEffect::FeelNice
                                  : VoiceEffect::AnnoyedGrunt);
}

// The splash is placed where the piece crosses the surface, since the point itself may already be
// below it.
void WaterTankHoseWaterStream::OnWaterHit(const StreamPoint& point, const Ray& ray, float height) {
  float distance = 0;
  if (!hose_->Tank().Raycast(ray) || !Plane({0, 1, 0}, {0, height, 0}).Raycast(ray, distance)) return;
  const Vector3 where = ray.At(distance) + Vector3(0, 0, -1);
  WaterTankController::Particles().streamHittingWaterParticles.Emit(
      where, {}, point.velocity.Length() / hose_->maxStreamStrength);
  if (hose_->Tank().waterLevel < kShallow)
    ParticleSystemHub::Emit(&ParticleSystemHub::floorParticleSystem,
                            {where.x, hose_->Tank().TankBounds().Min().y, where.z}, 1);
}

void WaterTankHoseWaterStream::Finish(const Impact& impact, float seconds) {
  const bool wasImpacting = isImpactingOnPlant;
  impactingOnPlantTime_ = impact.hasHit ? impactingOnPlantTime_ + seconds : 0;
  // The plant must be hit without a gap for more than 0.05 seconds; one frame without a hit starts
  // the count again. With frames of 0.02 seconds the third one reaches it.
  isImpactingOnPlant = impactingOnPlantTime_ > 0.05f;
  maxImpactOnCharacterY_ = impact.height;
  if (!isImpactingOnPlant) return;
  if (!streamPoints_.empty()) {
    const StreamPoint& last = streamPoints_.front();
    WaterTankController::Particles().streamHittingCharacterParticles.Emit(
        last.position + Vector3(0, 0, -1), {}, last.velocity.Length() / hose_->maxStreamStrength);
  }
  // The hose is told just in the frame in which the impact begins. A start of 0 leaves no older
  // points to cut off, and landed points may have shortened the row since start was noted.
  if (!wasImpacting && impact.start >= 1 && impact.start < streamPoints_.size())
    hose_->OnStreamCutDueToImpactOnPlant(*this, impact.start);
}

// --- The band

void WaterTankHoseWaterStream::SetWidth() {
  const float strength = streamStrength / hose_->maxStreamStrength;
  // Once feeding stops the last width is kept, so the rest of the water doesn't change with the
  // hose.
  if (streamed_) overallWidth_ = hose_->waterStreamWidthBasedOnStrength(strength);
  const Curve& wobble = hose_->waterStreamEndWidthAnimation;
  const float end = hose_->waterStreamStartEndWidth.y,
              start = hose_->waterStreamStartEndWidth.x *
                      wobble(Repeat(time_, std::max(0.01f, wobble.Duration())));
  // Position 0 is the oldest point and 1 the nozzle end. With widths 0.5 and 0.2, half strength
  // and a wobble of 1, this gives 0.5, 0.35 and 0.11 before overallWidth_ is applied.
  lineRenderer_->Style().widths = {
      {0, start * overallWidth_},
      {0.9f, (streamed_ ? Lerp(start, end, Clamp01(strength)) : end) * overallWidth_},
      {1, 0.55f * end * overallWidth_}};
  lineRenderer_->Style().cornerVertices = strength > 0.3f ? 2 : 0;
}

void WaterTankHoseWaterStream::ShowLine() {
  std::vector<Vector3> line;
  for (const StreamPoint& point : streamPoints_) line.push_back(point.position);
  if (streamed_) line.push_back(hose_->Nozzle());
  if (line.size() < 2) line.clear();
  lineRenderer_->SetPositions(std::move(line));
}

}  // namespace Greenvat
