#include "modules/Periodo/lab/TitleController.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "toolkit/pictures/PaintedToy.h"

using namespace engine;

namespace Periodo {

void TitleController::Fields(FieldVisitor& f) {
  f("m_Camera", m_Camera), f("m_Picture", m_Picture), f("m_Elements", m_Elements), f("m_Sounds", m_Sounds);
  f.Operation("OnBackButton", this, &TitleController::OnBackButton);
  f.Operation("Play", this, &TitleController::Play);
}

void TitleController::OnStart() {
  static constexpr const char* symbols[] = {"H", "Cu", "He", "Ag", "Xe"};
  for (size_t i = 0; i < friends_.size(); ++i) {
    if (const BlobDescription* element = m_Elements->Find(symbols[i])) friends_[i].element = *element;
    friends_[i].foot = {3 * (static_cast<float>(i) - 2), i % 2 ? -2.9f : -3.7f};
  }
}

void TitleController::OnFrame() {
  static constexpr float kHop = 0.6f, kScale = 0.85f;
  Mesh& mesh = Pictures::PaintedToy::EmptyMesh(*m_Picture);
  Painter painter(mesh);
  for (size_t order : {1u, 3u, 0u, 2u, 4u}) {  // those behind first
    Friend& one = friends_[order];
    const float breath =
        0.03f * std::sin(static_cast<float>(Time::Now()) * 2.4f + static_cast<float>(order) * 1.3f);
    const float up = 1.6f * std::sin(kPi * one.hop / kHop);
    BlobDescription shape = one.element;
    shape.Height *= 1 + breath, shape.Width *= 1 - breath;
    const Vector2 middle = one.foot + Vector2(0, shape.Height * kScale + up);
    for (const Touch& touch : Input::Touches()) {
      const Vector2 at = WorldAt(*m_Camera, touch.position);
      one.face.LookAt(at);
      if (touch.phase != TouchPhase::kBegan || Distance(at, middle) > shape.Width * kScale) continue;
      one.hop = kHop;
      one.face.Popup();
      PlaySound(m_Sounds, LabSound::Grab, shape.VoicePitch);
    }
    one.hop = std::max(0.0f, one.hop - Time::DeltaTime());
    one.face.Tick(Time::DeltaTime(), middle);
    painter.Spot(one.foot, Vector2(1.5f, 0.2f) * (1 - 0.2f * up), {0.1f, 0.15f, 0.4f, 0.35f});
    one.face.Paint(painter, BlobLook::Still(shape, middle, kScale), shape);
  }
  Pictures::PaintedToy::Show(mesh);
}

}  // namespace Periodo
