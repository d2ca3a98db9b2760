/*
 * Gives creatures their shared base: switching between driving and resting, a voice, clips with
 * known lengths, and directions to places. OnCreate gathers the parts the other methods use and
 * takes the measures of the editor's box, from which doDeactivate later builds a new one and which
 * doActivate removes again.
 */
#include "modules/Drivlo/creatures/LivingObject.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/game/GameSettings.h"

using namespace engine;

namespace Drivlo {

void QVLivingObject::OnCreate() {
  m_Body = Get<Rigidbody3D>();
  m_Force = Owner().GetOrAdd<ConstantForce>();
  // The source without a clip becomes the voice. This has to be settled before Voice gives it one,
  // and LoopOf leaves it out from then on.
  for (const Ref<AudioSource>& source : GetAllBelow<AudioSource>())
    if (!source->Clip()) m_VoiceAudio = source;
  TakeEditorBox();
}

// --- The finger's box

// It drives with its own colliders alone.
void QVLivingObject::TakeEditorBox() {
  Ref<BoxCollider3D> box = Get<BoxCollider3D>();
  if (!box) return Log::Error("no editor boxcollider found in " + OwnerName(), this);
  EBC_center = box->Center();
  EBC_size = box->Size();
  DestroyNow(box);
}

void QVLivingObject::doDeactivate(bool editMode) {
  bActive = false;
  m_Force->Stop();
  if (!editMode) return;
  // A finger still needs the box that is there already.
  if (EditorBoxCollider) return Log::Warning("QVLivingObject.EditorBoxCollider O_o", this);
  // The old colliders go off before the new box is added, or the loop would switch off the box as
  // well.
  for (const Ref<Collider3D>& collider : GetAllBelow<Collider3D>()) collider->SetEnabled(false);
  EditorBoxCollider = Owner().Add<BoxCollider3D>();
  EditorBoxCollider->SetCenter(EBC_center);
  EditorBoxCollider->SetSize(EBC_size);
}

void QVLivingObject::doActivate(bool editMode) {
  bActive = true;
  if (!editMode) return;
  // The box goes at once, so the loop below meets just the creature's own colliders.
  if (EditorBoxCollider) DestroyNow(EditorBoxCollider);
  EditorBoxCollider = nullptr;
  for (const Ref<Collider3D>& collider : GetAllBelow<Collider3D>()) collider->SetEnabled(true);
}

// --- Its voice and its clips

float QVLivingObject::Voice(const Clips& clips) {
  // An empty list is silent for 0 seconds, and no index is drawn from it.
  return clips.empty() ? 0
                       : Voice(clips[static_cast<size_t>(Random::Range(0, static_cast<int>(clips.size())))]);
}
float QVLivingObject::Voice(const Ref<AudioClip>& clip) {
  if (!m_VoiceAudio || !clip) return 0;
  m_VoiceAudio->SetClip(clip);
  m_VoiceAudio->Play();
  return clip->Length();
}
Ref<AudioSource> QVLivingObject::LoopOf(const Ref<AudioClip>& clip) const {
  for (const Ref<AudioSource>& source : GetAllBelow<AudioSource>())
    if (source != m_VoiceAudio && (!clip || source->Clip() == clip)) return source;
  return {};
}

Animation& QVLivingObject::Moves() {
  if (!m_Animation) m_Animation = GetBelow<Animation>();
  if (!m_Animation) throw std::runtime_error(OwnerName() + " couldn't find animation");
  return *m_Animation;
}
AnimationState& QVLivingObject::State(const std::string& clip) {
  Ref<AnimationState> state = Moves().State(clip);
  if (!state) throw std::runtime_error(OwnerName() + " has no clip " + clip);
  return *state;
}
float QVLivingObject::CrossFade(const std::string& clip) {
  AnimationState& state = State(clip);
  // A clip that is already playing isn't thrown back to its start.
  if (!Moves().IsPlaying(clip)) Moves().Rewind(clip);
  Moves().CrossFade(clip, 0.15f);
  // A clip of 2 seconds at speed 0.5 takes 4. The floor of 0.01 keeps a stopped clip from dividing
  // by 0.
  return state.Length() / std::max(state.speed, 0.01f);
}

// --- What it sees

Ref<SceneObject> QVLivingObject::Car() {
  const Ref<SceneObject>& car = QVGameSettings::ActiveCar();
  return car && car->IsActive() ? car : Ref<SceneObject>();
}
float QVLivingObject::TurnTo(const Vector3& place) const {
  Vector3 way = place - Owner().Position();
  // Yaw 0 looks along z, hence x before z: a place straight along x lies at 90. DeltaAngle takes
  // the short way round, so from 350 to 10 is 20.
  return DeltaAngle(Owner().EulerAngles().y, std::atan2(way.x, way.z) * kRadToDeg);
}

}  // namespace Drivlo
