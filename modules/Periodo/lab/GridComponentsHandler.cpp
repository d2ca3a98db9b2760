#include "modules/Periodo/lab/GridComponentsHandler.h"

#include <algorithm>

#include "engine/audio/AudioClip.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "engine/text/TextMesh.h"

using namespace engine;

namespace Periodo {

static constexpr float kCell = 0.96f, kHalf = 0.45f;

void GridComponentsHandler::Fields(FieldVisitor& f) {
  f("m_Camera", m_Camera), f("m_Cells", m_Cells), f("m_Symbol", m_Symbol), f("m_Elements", m_Elements), f("m_Sounds", m_Sounds);
  f.Operation("OnBackButton", this, &GridComponentsHandler::OnBackButton);
}

Vector2 GridComponentsHandler::PlaceOf(const BlobDescription& element) const {
  return {(static_cast<float>(element.x) - 9.5f) * kCell, (5.5f - static_cast<float>(element.y)) * kCell};
}

void GridComponentsHandler::OnStart() {
  tracker_.emplace(EvolutionTracker::DefaultPath());
  m_Cells->SetSharedMesh(MakeAsset<Mesh>());
  for (const BlobDescription& element : m_Elements->All()) {
    if (!tracker_->ElementHasBeenEvolved(element.AtomicNumber)) continue;
    Ref<SceneObject> sign = Instantiate(Ref<SceneObject>(&m_Symbol->Owner()), &Owner());
    sign->SetPosition(Vector3(PlaceOf(element) + Vector2(0, -0.3f), -1));
    sign->Get<TextMesh>()->SetText(element.Symbol);
    sign->SetActive(true);
  }
}

void GridComponentsHandler::OnFrame() {
  // The whole table is seen on every screen.
  m_Camera->orthographicSize = std::max(5.0f, 9 * kCell / m_Camera->Aspect() + 0.1f);
  for (const Touch& touch : Input::Touches()) {
    face_.LookAt(WorldAt(*m_Camera, touch.position));
    if (touch.phase == TouchPhase::kBegan) PickGridComponent(WorldAt(*m_Camera, touch.position));
  }
  face_.Tick(Time::DeltaTime(), {});
  jump_ = std::max(0.0f, jump_ - Time::DeltaTime());
  Paint();
}

void GridComponentsHandler::PickGridComponent(Vector2 at) {
  for (const BlobDescription& element : m_Elements->All()) {
    const Vector2 away = at - PlaceOf(element);
    if (std::max(std::abs(away.x), std::abs(away.y)) > kCell / 2 || !tracker_->ElementHasBeenEvolved(element.AtomicNumber)) continue;
    tracker_->EvolveElement(element.Symbol, element.AtomicNumber);
    jumping_ = element.Symbol, jump_ = 1;
    PlaySound(m_Sounds, LabSound::Grab, element.VoicePitch);
  }
}

void GridComponentsHandler::Paint() {
  Painter painter(*m_Cells->SharedMesh());
  for (const BlobDescription& element : m_Elements->All()) {
    const Vector2 at = PlaceOf(element);
    const Rect cell{at.x - kHalf, at.y - kHalf, 2 * kHalf, 2 * kHalf};
    if (!tracker_->ElementHasBeenEvolved(element.AtomicNumber)) {
      painter.Box(cell, 0.16f, {1, 1, 1, 0.28f});
      continue;
    }
    if (element.Symbol == tracker_->LastUsedElement()) painter.Box({cell.x - 0.06f, cell.y - 0.06f, cell.width + 0.12f, cell.height + 0.12f}, 0.2f, {1, 0.8f, 0.27f});
    painter.Box(cell, 0.16f, Shade(element.BlobColor, 0.8f), Shade(element.BlobColor, 0.55f));
    const float hop = element.Symbol == jumping_ ? 0.5f * std::abs(std::sin(10 * jump_)) * jump_ : 0;
    face_.Paint(painter, BlobLook::Still(element, at + Vector2(0, 0.12f + hop), 0.24f), element);
  }
}

}  // namespace Periodo
