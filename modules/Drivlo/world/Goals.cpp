/*
 * Gates answer the active car with sound and animation, clouds glide between two heights, and a
 * mesh is blended from several shapes. Gate does the checking and leaves the celebration to its
 * subclasses. The clouds move in a routine, while MorphTargets works out its offsets once and then
 * adds them up by weight whenever it is animated.
 */
#include "modules/Drivlo/world/Goals.h"

#include <algorithm>

#include "engine/animation/Animation.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/game/Utilities.h"

using namespace engine;

namespace Drivlo {

// --- Gates

void Gate::OnStart() { anim = GetBelow<Animation>(); }

void Gate::OnTriggerEnter(Collider3D& other) {
  constexpr float kFallen = 45;
  const Vector3 tilt = Owner().EulerAngles();
  // DeltaAngle measures the short way round, so a tilt of 350 degrees counts as 10 and the gate
  // still stands.
  if (Time::Now() - lastEnterTime_ < pause_ || std::abs(DeltaAngle(0, tilt.x)) > kFallen ||
      std::abs(DeltaAngle(0, tilt.z)) > kFallen ||
      !QVUtilities::GameObjectContainsCollider(QVGameSettings::ActiveCar(), other))
    return;
  if (anim) {
    anim->Rewind();
    anim->Play();
  }
  Celebrate();
  // Only a passage that counted starts the pause; one that was turned away doesn't lengthen it.
  lastEnterTime_ = Time::Now();
}

void QVDriveThroughGoal::Celebrate() {
  if (Ref<AudioSource> aud = GetBelow<AudioSource>()) aud->Play();
}

void QVDriveNearStartGate::Fields(FieldVisitor& f) {
  f("m_DelayedClip", delayedClip), f("m_DelayTime1", delayTime1), f("m_DelayTime2", delayTime2),
      f("m_DelayTime3", delayTime3);
}
void QVDriveNearStartGate::Celebrate() { StartRoutine(DelayedPlay()); }
// Each delay counts from the sound before: with the defaults they come at about 0, 0.7 and 1.4 s,
// well within the gate's pause of 6.
Routine QVDriveNearStartGate::DelayedPlay() {
  Ref<AudioSource> source = Get<AudioSource>();
  co_await Seconds(delayTime1);
  source->Play();
  co_await Seconds(delayTime2);
  source->Play();
  co_await Seconds(delayTime3);
  source->PlayOneShot(delayedClip);
}

// --- Clouds

void QVCloudLift::OnStart() {
  basePosition = Owner().Position();
  raisedPosition = basePosition + Vector3(0, 100, 0);
}
void QVCloudLift::Go(const char* name, const Vector3& from, const Vector3& to) {
  // Otherwise a lift and a lowering could run together and both set the position.
  StopAllRoutines();
  StartRoutine(Move(from, to), name);
}
Routine QVCloudLift::Move(Vector3 from, Vector3 to) {
  constexpr float kSeconds = 0.3f;
  for (float elapsed = 0; elapsed < kSeconds; elapsed += Time::DeltaTime()) {
    Owner().SetPosition(Slerp(from, to, elapsed / kSeconds));
    co_await NextFrame();
  }
  // The loop stops short of the full share, so the end is set exactly.
  Owner().SetPosition(to);
}

// --- Shapes

void MorphTargets::Fields(FieldVisitor& f) {
  f("m_Attributes", attributes), f("m_SourceMesh", sourceMesh), f("m_AttributeMeshes", attributeMeshes),
      f("m_AttributeProgress", attributeProgress);
}

// A missing mesh or a different number of vertices ends this before any shape is stored, and
// SetMorph then does nothing. Vertices are matched by index, so the meshes must also share their
// order.
void MorphTargets::OnCreate() {
  for (size_t i = 0; i < attributeMeshes.size(); ++i) {
    if (!attributeMeshes[i]) return Log::Info("Attribute " + std::to_string(i) + " has not been assigned.");
    if (attributeMeshes[i]->positions.size() != sourceMesh->positions.size())
      return Log::Info("Mesh " + std::to_string(i) +
                       " doesn't have the same number of vertices as the first mesh");
  }
  Get<MeshRenderer>()->SetSharedMesh(sourceMesh);
  attributeProgress.resize(attributeMeshes.size());
  for (const Ref<Mesh>& target : attributeMeshes) {
    std::vector<BlendShapeVertex>& shape = blendShapes_.emplace_back();
    for (size_t i = 0; i < target->positions.size(); ++i) {
      const Vector3 moved = target->positions[i] - sourceMesh->positions[i];
      // Vertices that move less than 0.00001 units are left out, which keeps the lists short.
      if (moved.SqrLength() < 1e-10f) continue;
      shape.push_back({i, moved, target->normals[i] - sourceMesh->normals[i]});
    }
  }
  SetMorph();
}

void MorphTargets::SetMorph() {
  if (blendShapes_.empty()) return;
  Mesh& workingMesh = Get<MeshRenderer>()->OwnMesh();
  // Begins from the neutral mesh each time, or the offsets would pile up: 1 plus half of 2 is 2,
  // but a second call would make it 3.
  workingMesh.positions = sourceMesh->positions;
  workingMesh.normals = sourceMesh->normals;
  for (size_t i = 0; i < blendShapes_.size(); ++i) {
    if (Approximately(attributeProgress[i], 0)) continue;
    for (const BlendShapeVertex& vertex : blendShapes_[i]) {
      workingMesh.positions[vertex.originalIndex] += vertex.position * attributeProgress[i];
      workingMesh.normals[vertex.originalIndex] += vertex.normal * attributeProgress[i];
    }
  }
  workingMesh.RecalculateBounds();
  workingMesh.Changed();
}

}  // namespace Drivlo
