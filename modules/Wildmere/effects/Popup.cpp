#include "modules/Wildmere/effects/Popup.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/render/Material.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/motion/DovideTween.h"

using namespace engine;

namespace Wildmere {

static void SetScale(SceneObject& object, float scale) { object.SetLocalScale(std::max(0.0001f, scale)); }

void Popup::OnCreate() {
  rend = Get<MeshRenderer>();
  orgMesh = rend->SharedMesh();
  rend->SetEnabled(false);
}

void Popup::Begin(const Object& follow, const Vector3& p, float delay, float speed, float maxScale,
                  const TextureRef& tex, const MeshRef& mesh) {
  rend->SetEnabled(true);
  rend->OwnMaterial().SetMainTexture(tex);
  offset = p;
  SetScale(Owner(), 0);
  follow_ = follow;
  tex_ = tex;
  maxScale_ = maxScale;
  showing_ = true;
  speed_ = speed;
  rend->SetSharedMesh(mesh ? mesh : orgMesh);
  cancelFlag = false;
  state = State::Showing;
  fromScale = 0;
  DovideTween::Start({this, &Popup::PopInUpdate}, speed, PopInCurve, delay);
}
void Popup::Show(const Object& follow, const Vector3& p, float delay, float speed, float maxScale,
                 const TextureRef& tex, const MeshRef& mesh) {
  poping = false;
  Begin(follow, p, delay, speed, maxScale, tex, mesh);
}
void Popup::Pop(const Object& follow, const Vector3& p, float delay, float duration, float speed,
                float maxScale, const TextureRef& tex, const MeshRef& mesh) {
  Begin(follow, p, delay, speed, maxScale, tex, mesh);
  poping = true;
  StartRoutine(DelayCO(delay + duration));
}

// Calls that belong to an earlier picture do nothing.
bool Popup::PopInUpdate(float progress) {
  if (state != State::Showing) return true;
  SetScale(Owner(), fromScale + Clamp01(progress) * (maxScale_ - fromScale));
  if (progress == 1) {
    state = State::Idle;
    cancelFlag = false;
  }
  return false;
}

void Popup::ShrinkOut() {
  fromScale = Owner().LocalScale().x;
  state = State::Hiding;
  DovideTween::Start({this, &Popup::PopOutUpdate}, speed_, PopOutCurve, 0.0f);
}
bool Popup::PopOutUpdate(float progress) {
  if (state != State::Hiding) return true;
  SetScale(Owner(), fromScale * (1 - Clamp01(progress)));
  if (progress == 1) {
    rend->SetEnabled(false);
    follow_ = nullptr;
    showing_ = poping = cancelFlag = false;
    state = State::Idle;
  }
  return false;
}

Routine Popup::DelayCO(float lifetime) {
  for (float t = 0; t < lifetime; t += Time::DeltaTime()) {
    co_await EndOfFrame();
    if (!cancelFlag) continue;
    ShrinkOut();
    co_return;
  }
  if (!poping || state != State::Idle) co_return;
  cancelFlag = true;
  ShrinkOut();
}

// Faces the camera. Dreams come nearer to it, so that nothing hides them.
void Popup::OnLateFrame() {
  const Vector3 eye = CameraController::Instance()->MainCamera().Owner().Position();
  if (follow_) {
    Vector3 at = follow_->Position() + offset;
    if (!poping) at += Owner().Forward() * (1.5f * std::min(Distance(eye, at) / 5, 1.0f));
    Owner().SetPosition(at);
  }
  Owner().LookAt(eye);
  if (!poping && cancelFlag && state != State::Hiding) ShrinkOut();
  if (NatureController::Instance()->ViewMode == NatureViewMode::OverView) rend->SetEnabled(false);
}

// --- All of them

void PopupPool::OnStart() {
  for (int i = 0; i < MaxPopups; ++i) popups.push_back(Instantiate(Template, &Owner()));
}
Popup& PopupPool::Next() { return *popups[popupI = (popupI + 1) % popups.size()]; }

void PopupPool::Pop(const Popup::Object& follow, const Vector3& pos, const Popup::TextureRef& tex,
                    float delay, float duration, float speed, float scale, const Popup::MeshRef& model) {
  Next().Pop(follow, pos, delay, duration, speed, scale, tex, model);
}
Ref<Popup> PopupPool::Show(const Popup::Object& follow, const Vector3& pos, const Popup::TextureRef& tex,
                           float delay, float speed, float scale, const Popup::MeshRef& model) {
  Popup& next = Next();
  next.Show(follow, pos, delay, speed, scale, tex, model);
  return &next;
}

bool PopupPool::RemoveAll(const Popup::Object& transform) {
  bool any = false;
  for (const Ref<Popup>& popup : popups)
    if (popup->Follow() && popup->Follow() == transform) {
      popup->Hide();
      any = true;
    }
  return any;
}
bool PopupPool::AnyShowsTexture(const Popup::TextureRef& tex) const {
  return std::ranges::any_of(
      popups, [&tex](const Ref<Popup>& popup) { return popup->Showing() && popup->Tex() == tex; });
}

}  // namespace Wildmere
