#include "modules/Wildmere/effects/Popup.h"

#include <algorithm>

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/camera/CameraController.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void Popup::Fields(FieldVisitor& f) {
  f("m_Bubble", m_Bubble), f("m_Surprise", m_Surprise), f("m_Picture", m_Picture);
}

void Popup::Show(SceneObject& follow, const Ref<Sprite>& picture, float seconds) {
  follow_ = &follow;
  picture_ = picture;
  shown_ = 0;
  left_ = seconds;
  m_Bubble->SetActive(static_cast<bool>(picture));
  m_Surprise->SetActive(!picture);
  m_Picture->SetSprite(picture);
  Owner().SetActive(true);
}

// Faces the camera, and grows and shrinks.
void Popup::OnLateFrame() {
  left_ -= Time::DeltaTime();
  const bool stays =
      left_ > 0 && follow_ && NatureController::Instance()->ViewMode() == NatureViewMode::ZoomView;
  shown_ = Clamp01(shown_ + Time::DeltaTime() * (stays ? 4.0f : -5.0f));
  if (shown_ <= 0 || !follow_) {
    follow_ = nullptr;
    picture_ = nullptr;
    return Owner().SetActive(false);
  }
  const SceneObject& eye = CameraController::Instance()->MainCamera().Owner();
  Owner().SetPosition(follow_->Position() + Vector3(0, 0.15f, 0));
  Owner().SetRotation(eye.Rotation());
  Owner().SetLocalScale(std::max(0.001f, stays ? EaseOut(Easing::kBack, shown_) : shown_));
}

void PopupPool::OnStart() {
  for (int i = 0; i < m_MaxPopups; ++i) {
    popups_.push_back(Instantiate(m_Popup, &Owner()));
    popups_.back()->Owner().SetActive(false);
  }
}

Popup& PopupPool::Next() { return *popups_[next_ = (next_ + 1) % popups_.size()]; }

Ref<Popup> PopupPool::Show(SceneObject& follow, const Sprite& picture) {
  Popup& popup = Next();
  popup.Show(follow, picture);
  return &popup;
}
bool PopupPool::AnyShows(const Sprite& picture) const {
  return std::any_of(popups_.begin(), popups_.end(),
                     [&](const Ref<Popup>& popup) { return popup->Picture() == picture; });
}

}  // namespace Wildmere
