/*
 * Paints the table anew each frame and answers taps on it. A tap on a found element makes it the
 * current one and shows icons on what it can become; for beginners, a tap on such a cell leads to
 * the laboratory and its station. The tracker decides which cells are open, which can be picked
 * and when the dance begins, so OnStart creates it before anything else.
 */
#include "modules/Periodo/lab/GridComponentsHandler.h"

#include <algorithm>

#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "engine/text/TextMesh.h"
#include "toolkit/pictures/PaintedToy.h"

using namespace engine;

namespace Periodo {

static constexpr float kCell = 0.96f, kHalf = 0.45f;

void GridComponentsHandler::Fields(FieldVisitor& f) {
  f("m_Camera", m_Camera), f("m_Cells", m_Cells), f("m_Symbol", m_Symbol), f("m_Elements", m_Elements), f("m_Sounds", m_Sounds), f("m_EvolutionIcons", m_EvolutionIcons);
  f.Operation("OnBackButton", this, &GridComponentsHandler::OnBackButton);
}

Vector2 GridComponentsHandler::PlaceOf(const BlobDescription& element) const {
  // Columns count from the left and rows from the top, so y is turned round: column 1, row 1 lies
  // at (-8.16, 4.32), and column 18 at x 8.16.
  return {(static_cast<float>(element.x) - 9.5f) * kCell, (5.5f - static_cast<float>(element.y)) * kCell};
}

void GridComponentsHandler::OnStart() {
  tracker_.emplace(EvolutionTracker::DefaultPath());
  for (const BlobDescription& element : m_Elements->All()) {
    if (!tracker_->ElementHasBeenEvolved(element.AtomicNumber)) continue;
    Ref<SceneObject> sign = Instantiate(Ref<SceneObject>(&m_Symbol->Owner()), &Owner());
    sign->SetPosition(Vector3(PlaceOf(element) + Vector2(0, -0.32f), -1));
    sign->Get<TextMesh>()->SetText(element.Symbol);
    sign->SetActive(true);
  }
}

// The camera is sized first, because touches are turned into places through it. Nine cells, 8.64,
// must fit on either side of the middle: an aspect of 4:3 gives 6.48 + 0.4 = 6.88, while 16:9
// gives 5.26 and so falls back to 5.3.
void GridComponentsHandler::OnFrame() {
  // The whole table is seen on every screen.
  m_Camera->orthographicSize = std::max(5.3f, 9 * kCell / m_Camera->Aspect() + 0.4f);
  for (const Touch& touch : Input::Touches()) {
    face_.LookAt(WorldAt(*m_Camera, touch.position));
    if (touch.phase == TouchPhase::kBegan) PickGridComponent(WorldAt(*m_Camera, touch.position));
  }
  face_.Tick(Time::DeltaTime(), {});
  jump_ = std::max(0.0f, jump_ - Time::DeltaTime());
  const std::vector<BlobDescription>& all = m_Elements->All();
  if (jump_ <= 0 && tracker_->Count() >= all.size()) {  // nothing is left to find: they dance
    jumping_ = all[static_cast<size_t>(Random::Range(0, static_cast<int>(all.size())))].Symbol;
    jump_ = 0.6f;
  }
  Paint();
}

// Cells are smaller than fingers: the nearest one that can be picked is meant.
void GridComponentsHandler::PickGridComponent(Vector2 at) {
  const BlobDescription* nearest = nullptr;
  // A tap 1.056 or more away from every cell that can be picked means nothing. A closer cell that
  // can't be picked doesn't hide one a bit further off.
  float away = 1.1f * kCell;
  for (const BlobDescription& element : m_Elements->All()) {
    const float distance = Distance(at, PlaceOf(element));
    if (distance >= away || !(tracker_->ElementHasBeenEvolved(element.AtomicNumber) || StationFor(element))) continue;
    nearest = &element, away = distance;
  }
  if (!nearest) return;
  if (const char* station = StationFor(*nearest)) {
    // The station is noted only when the change of scene is accepted.
    if (GoToScene("Lab.scene")) LabController::NextStation = station;
    return;
  }
  // Only found elements come this far: an unfound one is picked just when it has a station, and
  // that case has returned above.
  tracker_->EvolveElement(nearest->Symbol, nearest->AtomicNumber);
  jumping_ = nearest->Symbol, jump_ = 1;
  PlaySound(m_Sounds, LabSound::Grab, nearest->VoicePitch);
  ShowEvolutionIcons(*nearest);
}

// What the element can become next, and by which station.
void GridComponentsHandler::ShowEvolutionIcons(const BlobDescription& element) {
  current_ = &element;
  for (const Ref<SceneObject>& icon : m_EvolutionIcons) icon->SetActive(false);
  for (const BlobEvo& evo : element.evos) {
    const BlobDescription* target = m_Elements->Find(evo.TargetDescription);
    // Condition 0 wraps round to a huge index and is dropped by the size check; condition 1 takes
    // icon 0.
    const size_t index = static_cast<size_t>(evo.Condition) - 1;
    if (!target || index >= m_EvolutionIcons.size() || tracker_->ElementHasBeenEvolved(target->AtomicNumber)) continue;
    m_EvolutionIcons[index]->SetPosition({PlaceOf(*target), -1});
    m_EvolutionIcons[index]->SetActive(true);
  }
}

// Beginners get there by a tap on its icon.
const char* GridComponentsHandler::StationFor(const BlobDescription& element) const {
  static constexpr size_t kBeginner = 5;
  // Indexed by condition, so a new condition needs its entry here. The null at 0 means that no tap
  // leads there.
  static constexpr const char* stations[] = {nullptr, "Burner", "Spinner", "Freezer", "Oscillator", "Mixer"};
  if (!current_ || tracker_->Count() >= kBeginner || tracker_->ElementHasBeenEvolved(element.AtomicNumber)) return nullptr;
  for (const BlobEvo& evo : current_->evos)
    if (evo.TargetDescription == element.Symbol) return stations[static_cast<size_t>(evo.Condition)];
  return nullptr;
}

void GridComponentsHandler::Paint() {
  Mesh& mesh = Pictures::PaintedToy::EmptyMesh(*m_Cells);
  Painter painter(mesh);
  for (const BlobDescription& element : m_Elements->All()) {
    const Vector2 at = PlaceOf(element);
    const Rect cell{at.x - kHalf, at.y - kHalf, 2 * kHalf, 2 * kHalf};
    if (!tracker_->ElementHasBeenEvolved(element.AtomicNumber)) {
      painter.Box(cell, 0.16f, {1, 1, 1, 0.28f});
      continue;
    }
    if (element.Symbol == tracker_->LastUsedElement()) painter.Box({cell.x - 0.06f, cell.y - 0.06f, cell.width + 0.12f, cell.height + 0.12f}, 0.2f, {1, 0.8f, 0.27f});
    painter.Box(cell, 0.16f, Shade(element.BlobColor, 0.8f), Shade(element.BlobColor, 0.55f));
    // jump_ runs down to 0, so the hops shrink and end on the ground: with 1 second left it is
    // 0.27 high, with 0.5 it is 0.24.
    const float hop = element.Symbol == jumping_ ? 0.5f * std::abs(std::sin(10 * jump_)) * jump_ : 0;
    face_.Paint(painter, BlobLook::Still(element, at + Vector2(0, 0.13f + hop), 0.17f), element);
  }
  Pictures::PaintedToy::Show(mesh);
}

}  // namespace Periodo
