/*
 * Adds breathing, leaning, looking, blinking and soft ears and tails to a figure on top of its
 * clips. OnCreate finds the body and its bones and then hands the clips to a controller or to a
 * plain player. Each late frame the layers start from the pose below them and set the bones anew,
 * so their changes don't pile up. The springs for lean, jiggle and look carry the motion from one
 * frame to the next.
 */
#include "toolkit/bodies/LivingBody.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/core/Time.h"

namespace Toolkit {

using namespace engine;

void LivingBody::Fields(FieldVisitor& f) {
  f("m_Moves", m_Moves), f("m_Controller", m_Controller), f("m_Manner", m_Manner), f("m_First", m_First);
  f("m_Breath", m_Breath), f("m_Softness", m_Softness), f("m_Blinks", m_Blinks);
  f.Operation("Play", this, &LivingBody::PlayNamed);
  f.Operation("Jiggle", this, &LivingBody::Jiggle);
}

// The names are in order of preference: a later one counts only if no shape has an earlier one.
// Gives -1 if there is none, which callers check before setting a weight.
static int ShapeNamed(const Mesh& mesh, std::initializer_list<std::string_view> names) {
  for (std::string_view name : names)
    for (size_t i = 0; i < mesh.blendShapes.size(); ++i)
      if (mesh.blendShapes[i].name == name) return static_cast<int>(i);
  return -1;
}

void LivingBody::OnCreate() {
  skin_ = Get<SkinnedMeshRenderer>();
  // Any other kind of mesh gives null here and is refused below, since all that follows needs the
  // plan of a Body.
  body_ = skin_ ? dynamic_cast<const Body*>(skin_->SharedMesh().Get()) : nullptr;
  if (!body_) throw std::runtime_error(OwnerName() + " has no soft figure to bring to life.");
  bones_ = skin_->Bones();
  FindBones();
  AddClips();
}

void LivingBody::FindBones() {
  const BodyPlan& plan = body_->Plan();
  // Name and place among the siblings set the seed, so that copies standing together don't breathe
  // and blink in step.
  uint32_t seed =
      static_cast<uint32_t>(std::hash<std::string>()(OwnerName())) + 7919 * Owner().SiblingIndex();
  time_ = static_cast<float>(seed % 628) / 100;
  // Without a spine the first bone serves as the chest and trunk_ stays unset; Breathe then puts
  // both scalings on that one bone.
  chest_ = ScaleOverClips(bones_[plan.spine.empty() ? 0 : plan.spine.back()]);
  if (!plan.spine.empty()) trunk_ = ScaleOverClips(bones_[0]);
  hips_ = TurnOverClips(bones_[0]);
  stand_ = PlaceOverClips(bones_[0]);
  if (plan.head > 0) head_ = TurnOverClips(bones_[plan.head]);
  if (m_Softness > 0) {
    for (const Limb& ear : plan.ears) links_.Add(ear, bones_, {2.6f, 0.28f, 38 * m_Softness});
    for (const Limb& tail : plan.tails) links_.Add(tail, bones_, {2.1f, 0.35f, 35 * m_Softness});
  }
  if (m_Blinks) blinks_ = Blinks(skin_, ShapeNamed(*body_, {"Blink", "EyeBlink"}), seed);
  lookAside_ = ShapeNamed(*body_, {"Look", "EyeLookRight"});
  lookUp_ = ShapeNamed(*body_, {"LookUp"});
}

// --- Clips

void LivingBody::SetMoves(Ref<Moves> moves, const Manner& manner) {
  m_Moves = std::move(moves);
  m_Manner = manner;
  AddClips();
}

void LivingBody::AddClips() {
  if (!m_Moves) return;
  // With a controller this path never sets player_, and without a player Play, PlayThen and
  // IsPlaying just answer false.
  if (m_Controller) {
    Ref<Animator> animator = Get<Animator>();
    if (!animator) animator = Owner().Add<Animator>();
    animator->SetController(MakeAsset<BodyController>(m_Controller, body_->Clips(), m_Moves, m_Manner));
    return;
  }
  player_ = Get<Animation>();
  if (!player_) player_ = Owner().Add<Animation>();
  for (const Move& move : m_Moves->All())
    if (const MadeClip* made = ClipNamed(move.clip)) player_->AddClip(made->clip);
  if (!m_First.empty()) player_->Play(m_First);
}

const MadeClip* LivingBody::ClipNamed(const std::string& name) const {
  return body_->Clips().Find(m_Moves, name, m_Manner);
}

bool LivingBody::Play(const std::string& clip, float fadeSeconds) {
  Ref<AnimationState> state = player_ ? player_->State(clip) : nullptr;
  if (!state) return false;
  state->speed = 1;  // it may have been shown frame by frame
  return player_->CrossFade(clip, fadeSeconds);
}

bool LivingBody::PlayThen(const std::string& clip, const std::string& next, float fadeSeconds) {
  // Both clips are checked before anything starts, so a missing second one leaves the present pose
  // alone.
  if (!player_ || !player_->GetClip(clip) || !player_->GetClip(next)) return false;
  player_->Rewind(clip);
  player_->CrossFade(clip, fadeSeconds);
  player_->CrossFadeQueued(next, fadeSeconds);
  return true;
}

bool LivingBody::IsPlaying(const std::string& clip) const { return player_ && player_->IsPlaying(clip); }

float LivingBody::SpeedOf(const std::string& clip) const {
  const MadeClip* made = ClipNamed(clip);
  return made ? made->speed : 0;
}

// --- What goes on above the clips

void LivingBody::OnLateFrame() {
  float seconds = Time::DeltaTime();
  // While time stands still nothing is ticked.
  if (seconds <= 0) return;
  time_ += seconds;
  lean_.Tick(leaning_, seconds, {.stiffness = 90, .damping = 9});
  // A lean too small to see is left out, but the bone is still set to the clip's pose, or the last
  // lean would stay.
  if (lean_.value.SqrLength() > 1e-4f)
    hips_.Set((Quaternion::Euler(lean_.value.x, 0, -lean_.value.y) * hips_.Below()).Normalized());
  else
    hips_.Set(hips_.Below());
  Breathe();
  TurnHead(seconds);
  links_.Tick(seconds, Owner().Position().y + 0.1f * Owner().LocalScale().y);
  blinks_.Tick(seconds);
}

// The push is downwards, so a positive strength squashes the figure before it springs back.
void LivingBody::Jiggle(float strength) { jiggle_.Push(-2.6f * strength); }

void LivingBody::Breathe() {
  float breath = std::sin(time_ * 2) * 0.012f * m_Breath;
  jiggle_.Tick(0, Time::DeltaTime(), {.stiffness = 320, .damping = 7});
  // The height stays between 0.65 and 1.35. The width makes up for it so that the volume is kept:
  // at a height of 1.21 the width is about 0.91, and 1.21 * 0.91 * 0.91 is about 1.
  float high = 1 + Clamp(jiggle_.value, -0.35f, 0.35f), wide = 1 / std::sqrt(high);
  // With the first bone 0.5 above the floor and a height of 1.2, it is raised by 0.1.
  stand_.Set(stand_.Below() +
             Vector3(0, body_->Plan().At(0).y * (high - 1), 0));  // the feet stay on the floor
  Vector3 air(1 + breath, 1 + breath * 0.6f, 1 + breath * 1.4f), squash(wide, high, wide);
  if (trunk_) {
    trunk_.Set(Scale(trunk_.Below(), squash));
    chest_.Set(Scale(chest_.Below(), air));
  } else {
    chest_.Set(Scale(chest_.Below(), Scale(air, squash)));
  }
}

Vector3 LivingBody::WayToLook() {
  // The place is remembered, so if the watched object goes, the figure keeps looking at where it
  // last was.
  if (watched_) lookAt_ = watched_->Position();
  if (!lookAt_ || !head_) return {};
  SceneObject& head = head_.Bone();
  // Measured in the space of the head's parent; the head's own turn would otherwise change the
  // goal it is turning to.
  Vector3 way = head.Parent()->Rotation().Inverse() * (*lookAt_ - head.Position());
  float flat = std::sqrt(way.x * way.x + way.z * way.z);
  // Pitch and yaw in degrees, with up as negative: a target one ahead and one up gives -45, one
  // straight along x gives a yaw of 90.
  return {-std::atan2(way.y, flat) * kRadToDeg, std::atan2(way.x, way.z) * kRadToDeg, 0};
}

void LivingBody::TurnHead(float seconds) {
  Vector3 way = WayToLook();
  // Between 55 and 115 degrees the head turns as far as it can; beyond that it gives up and faces
  // forward.
  if (std::abs(way.y) > 115) way = {};  // behind it
  // Called before the spring moves on, with the way the head still has to go. As the head catches
  // up, the eyes return to the middle, but for a target at 80 degrees they keep the 25 the head
  // can't reach.
  MoveEyes(way - look_.value);
  Vector3 goal(Clamp(way.x, -28.0f, 28.0f), Clamp(way.y, -55.0f, 55.0f), 0);
  look_.Tick(goal, seconds, {.stiffness = 60, .damping = 13});
  if (head_) head_.Set((Quaternion::Euler(look_.value) * head_.Below()).Normalized());
}

// They lead, then the head takes over.
void LivingBody::MoveEyes(const Vector3& degrees) {
  if (!lookAt_) return;
  // Three for each degree, so the eyes are fully aside at about 33 degrees. A negative weight
  // looks to the other side.
  if (lookAside_ >= 0) skin_->SetBlendShapeWeight(lookAside_, Clamp(degrees.y * 3, -100.0f, 100.0f));
  if (lookUp_ >= 0) skin_->SetBlendShapeWeight(lookUp_, Clamp(-degrees.x * 4, -100.0f, 100.0f));
}

}  // namespace Toolkit
