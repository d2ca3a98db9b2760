#pragma once
// A burst of particles that marks what happens. One emitter serves every event of its kind.
#include <optional>
#include <string>

#include "engine/particles/ParticleSystem.h"

namespace Wildmere {

// What differs from event to event.
struct EffectStart {
  std::optional<float> delay{};             // seconds
  std::optional<float> size{}, rotation{};  // in units of SizeFactor; degrees
  std::optional<engine::Color> color{};
  std::optional<engine::Vector3> up{};  // it turns there
};

class OneShotEffect final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { part_ = Get<engine::ParticleSystem>(); }
  void Fire(const Vector3& at, const EffectStart& start = {});
  void Stop();

 private:
  bool PassesCull(const Vector3& at) const;
  void PlaySound(const Vector3& at) const;
  engine::Routine FireCO(Vector3 at, EffectStart start);
  void Emit(const EffectStart& start);

  bool MovesFirst = false;     // before it waits: events of one frame come at the last one's place
  int Frames = 2;              // that it waits for
  engine::Vector2 EmitAmount;  // particles, from and to; none: it plays with all systems below
  float SizeFactor = 1, OffsetY = 0;
  std::string Sound;  // of the hub
  bool SoundEverywhere = false;
  float MaxDistanceEffect = 0;  // seen from the ground, in front of the camera and so near; 0: always
  engine::Ref<engine::ParticleSystem> part_;
};

// Goes on as long as it is marked in each frame.
class EffectMarker final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;
  void MarkAtPos(const Vector3& worldPos);

 private:
  void Emit(bool on) const;
  bool OnWater = false;        // always on its surface
  bool FollowsGround = false;  // turned with the slope, and sunk into it
  bool Restarts = false;       // plays anew each time
  bool turnOnFalg_ = false, turnOffFalg_ = false;
  std::vector<engine::Ref<engine::ParticleSystem>> parts_;
};

}  // namespace Wildmere
