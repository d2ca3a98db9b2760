#pragma once
// Water that has left the hose: a row of points that fly and fall, drawn as one band. It lands in the tank or
// on the plant.
#include <deque>

#include "engine/render/LineRenderer.h"
#include "modules/Greenvat/sounds/SceneAudioHub.h"

namespace Greenvat {

class CharacterPlant;
class WaterTankHose;

class WaterTankHoseWaterStream {
 public:
  using Vector3 = engine::Vector3;
  void Setup(WaterTankHose& hose, engine::Ref<engine::LineRenderer> line);
  void Enable(bool on);
  void Stream(bool forceWaterStream);  // each frame that it is fed; the last time it is forced
  void Tick(float seconds);
  // What is older than that point has flown past the plant already.
  void CopyStreamFromPoint(const WaterTankHoseWaterStream& stream, size_t point);
  size_t GetStreamPointCount() const { return streamPoints_.size(); }

  float streamStrength = 0;
  bool used = false, isImpactingOnPlant = false, hasImpactedOnWater = false;

 private:
  struct StreamPoint {
    Vector3 velocity, position;
  };
  struct Impact {
    bool hasHit = false;
    size_t start = 0;
    float height = 0;  // where water lands from now on
  };
  enum class Fate { Flies, Lands, HitsPlant };
  void Move(StreamPoint& point, float seconds) const;
  Fate Judge(size_t i, float seconds, Impact& impact);
  bool Hits(const engine::Ray& ray, const StreamPoint& point, float height, Vector3& where) const;
  void OnPlantHit(const Vector3& where);
  void OnWaterHit(const StreamPoint& point, const engine::Ray& ray, float height);
  void Finish(const Impact& impact, float seconds);
  void ShowLine();
  void SetWidth();

  engine::Ref<engine::LineRenderer> lineRenderer_;
  WaterTankHose* hose_ = nullptr;
  std::deque<StreamPoint> streamPoints_;  // the oldest one first
  float sinceSpawn_ = 100, overallWidth_ = 0, maxImpactOnCharacterY_ = 0, impactingOnPlantTime_ = 0,
        time_ = 0;
  bool streamed_ = false, hasStreamedAtLeastOnce_ = false, ignorePlantCollision_ = false;
  SceneAudioHub::Source waterSprayPlantLoopSource_;
};

}  // namespace Greenvat
