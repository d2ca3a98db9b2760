#include "modules/Greenvat/stations/watertank/WaterTankHoseWaterStream.h"

#include <algorithm>
#include <utility>

#include "modules/Greenvat/shell/ParticleSystemHub.h"
#include "modules/Greenvat/stations/watertank/WaterTankController.h"
#include "modules/Greenvat/utils/Utils.h"

using namespace engine;

namespace Greenvat {

static constexpr float kShallow = 0.35f;

void WaterTankHoseWaterStream::Setup(WaterTankHose& hose, Ref<LineRenderer> line) {
  _hose = &hose;
  lineRenderer = std::move(line);
  Enable(false);
}

void WaterTankHoseWaterStream::Enable(bool on) {
  used = on;
  _streamed = _hasStreamedAtLeastOnce = _ignorePlantCollision = isImpactingOnPlant = hasImpactedOnWater =
      false;
  _overallWidth = _impactingOnPlantTime = 0;
  _sinceSpawn = 100;
  _streamPoints.clear();
  lineRenderer->Owner().SetActive(on);
}

void WaterTankHoseWaterStream::Stream(bool forceWaterStream) {
  _streamed = true;
  if (!forceWaterStream && _sinceSpawn <= _hose->waterPeriod) return;
  _sinceSpawn = 0;
  _hasStreamedAtLeastOnce = true;
  const Vector3 gets = _hose->hoseVelocityInheritanceFactor, moves = _hose->velocity;
  const Vector3 speed =
      _hose->Ahead() * streamStrength + Vector3(gets.x * moves.x, gets.y * moves.y, gets.z * moves.z);
  _streamPoints.push_back({speed * (forceWaterStream ? 0.5f : 1.0f), _hose->Nozzle()});
}

void WaterTankHoseWaterStream::CopyStreamFromPoint(const WaterTankHoseWaterStream& stream, size_t point) {
  for (size_t i = 0; i < point; ++i) {
    StreamPoint copy = stream._streamPoints[i];
    copy.velocity = copy.velocity * (0.5f - 0.4f * static_cast<float>(i) / static_cast<float>(point));
    _streamPoints.push_back(copy);
  }
  streamStrength = stream.streamStrength;
  _overallWidth = stream._overallWidth;
  _ignorePlantCollision = _hasStreamedAtLeastOnce = true;
}

// --- Each frame

void WaterTankHoseWaterStream::Move(StreamPoint& point, float seconds) const {
  const Bounds& tank = _hose->Tank().TankBounds();
  point.position += point.velocity * seconds;
  point.position.x =
      Utils::SoftClampPositional(point.position.x, {tank.Min().x - 2.5f, tank.Max().x + 2.5f}, 3);
  point.position.y = std::max(point.position.y, 0.0f);
}

void WaterTankHoseWaterStream::Tick(float seconds) {
  _sinceSpawn += seconds;
  time_ += seconds;
  SetWidth();
  const float surface = _hose->Tank().waterLevelPosition.y;
  if (_streamPoints.empty()) {
    _impactingOnPlantTime = 0;
    isImpactingOnPlant = false;
    _maxImpactOnCharacterY = surface;
  } else {
    Impact impact{.height = surface};
    for (StreamPoint& point : _streamPoints) Move(point, seconds);
    for (size_t i = _streamPoints.size(); i-- > 0;)
      if (Judge(i, seconds, impact) == Fate::Lands)
        _streamPoints.erase(_streamPoints.begin() + static_cast<ptrdiff_t>(i));
    Finish(impact, seconds);
  }
  ShowLine();
  if (!_streamed) hasImpactedOnWater = false;
  _streamed = false;
  if (_hasStreamedAtLeastOnce && _streamPoints.empty()) Enable(false);
}

WaterTankHoseWaterStream::Fate WaterTankHoseWaterStream::Judge(size_t i, float seconds, Impact& impact) {
  StreamPoint& point = _streamPoints[i];
  const float height = std::max(_maxImpactOnCharacterY, 0.01f);
  const bool isNewest = i + 1 == _streamPoints.size();
  const bool hasLanded = point.position.y < height && (isNewest || _streamPoints[i + 1].position.y < height);
  if (!isNewest) {
    const Vector3 newer = _streamPoints[i + 1].position;
    Vector3 way(point.position.x - newer.x, point.position.y - newer.y, 0);
    if (std::abs(way.y) < 1e-4f) way.y = -1;
    way = way.Normalized();
    const float depth = _hose->Plant().Movement().position.z;
    const Ray ray{Vector3(newer.x, newer.y, depth) - way * 50, way};
    if (hasLanded)
      _hose->Tank().Simulator().ApplyForceToObjectsInWater({newer, way}, 0.3f * point.velocity.Length());
    Vector3 where;
    if (Hits(ray, point, height, where)) {
      if (!std::exchange(impact.hasHit, true)) impact.start = i;
      if (isImpactingOnPlant) {
        OnPlantHit(where);
        impact.height = where.y - 0.5f * _hose->Plant().Extents().y;
      }
      if (hasLanded) return Fate::Lands;
      return Fate::HitsPlant;
    }
    if (hasLanded) {
      hasImpactedOnWater = true;
      if (i == 0) OnWaterHit(point, {newer, way}, height);
    }
  }
  if (hasLanded) return Fate::Lands;
  point.velocity.y += _hose->gravity * seconds;
  return Fate::Flies;
}

bool WaterTankHoseWaterStream::Hits(const Ray& ray, const StreamPoint& point, float height,
                                    Vector3& where) const {
  if (!_streamed || _ignorePlantCollision) return false;
  const Bounds plant = _hose->Plant().GetBounds();
  float distance = 0;
  if (!plant.Raycast(ray, distance) || distance > 100) return false;
  where = ray.At(distance);
  const float top = plant.Max().y;
  return height < top + 0.4f * plant.extents.y && point.position.y < top &&
         std::abs(plant.center.x - where.x) < 0.8f * plant.extents.x;
}

void WaterTankHoseWaterStream::OnPlantHit(const Vector3& where) {
  Sounds().PlayLoop("waterSprayPlant", _waterSprayPlantLoopSource, where);
  CharacterPlant& plant = _hose->Plant();
  if (!plant.Voice().Available(1)) return;
  const bool evolves = plant.NurtureEffects().WillEvolve(NurtureEffectType::Wet),
             likes = plant.Species().likesWater;
  plant.Events().Receive(evolves ? "MouthReactNiceOoo" : likes ? "MouthReactNiceMmm" : "MouthReactNiceAaa");
  plant.Voice().PlayVoice(evolves ? VoiceEffect::HappyEvolution
                          : likes ? VoiceEffect::FeelNice
                                  : VoiceEffect::AnnoyedGrunt);
}

void WaterTankHoseWaterStream::OnWaterHit(const StreamPoint& point, const Ray& ray, float height) {
  float distance = 0;
  if (!_hose->Tank().Raycast(ray) || !Plane({0, 1, 0}, {0, height, 0}).Raycast(ray, distance)) return;
  const Vector3 where = ray.At(distance) + Vector3(0, 0, -1);
  WaterTankController::Particles().streamHittingWaterParticles.Emit(
      where, {}, point.velocity.Length() / _hose->maxStreamStrength);
  if (_hose->Tank().waterLevel < kShallow)
    ParticleSystemHub::Emit(&ParticleSystemHub::floorParticleSystem,
                            {where.x, _hose->Tank().TankBounds().Min().y, where.z}, 1);
}

void WaterTankHoseWaterStream::Finish(const Impact& impact, float seconds) {
  const bool wasImpacting = isImpactingOnPlant;
  _impactingOnPlantTime = impact.hasHit ? _impactingOnPlantTime + seconds : 0;
  isImpactingOnPlant = _impactingOnPlantTime > 0.05f;
  _maxImpactOnCharacterY = impact.height;
  if (!isImpactingOnPlant) return;
  if (!_streamPoints.empty()) {
    const StreamPoint& last = _streamPoints.front();
    WaterTankController::Particles().streamHittingCharacterParticles.Emit(
        last.position + Vector3(0, 0, -1), {}, last.velocity.Length() / _hose->maxStreamStrength);
  }
  if (!wasImpacting && impact.start >= 1 && impact.start < _streamPoints.size())
    _hose->OnStreamCutDueToImpactOnPlant(*this, impact.start);
}

// --- The band

void WaterTankHoseWaterStream::SetWidth() {
  const float strength = streamStrength / _hose->maxStreamStrength;
  if (_streamed) _overallWidth = _hose->waterStreamWidthBasedOnStrength(strength);
  const Curve& wobble = _hose->waterStreamEndWidthAnimation;
  const float end = _hose->waterStreamStartEndWidth.y,
              start = _hose->waterStreamStartEndWidth.x *
                      wobble(Repeat(time_, std::max(0.01f, wobble.Duration())));
  lineRenderer->Style().widths = {
      {0, start * _overallWidth},
      {0.9f, (_streamed ? Lerp(start, end, Clamp01(strength)) : end) * _overallWidth},
      {1, 0}};
  lineRenderer->Style().cornerVertices = strength > 0.3f ? 2 : 0;
}

void WaterTankHoseWaterStream::ShowLine() {
  std::vector<Vector3> line;
  for (const StreamPoint& point : _streamPoints) line.push_back(point.position);
  if (_streamed) line.push_back(_hose->Nozzle());
  if (line.size() < 2) line.clear();
  lineRenderer->SetPositions(std::move(line));
}

}  // namespace Greenvat
