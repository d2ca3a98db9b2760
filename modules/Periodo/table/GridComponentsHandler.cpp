#include "modules/Periodo/table/GridComponentsHandler.h"

#include <algorithm>

#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "engine/text/TextMesh.h"
#include "engine/ui/EventSystem.h"
#include "toolkit/pictures/PaintedToy.h"

using namespace engine;

namespace Periodo {

static constexpr float kCell = 0.96f, kHalf = 0.45f, kHop = 1;
static constexpr Vector2 kDisplay{-4.4f, 3.25f};  // of the large blob: no element's cell is there

void GridComponentsHandler::Fields(FieldVisitor& f) {
  f("m_Camera", m_Camera), f("m_Cells", m_Cells), f("m_Symbol", m_Symbol), f("m_Elements", m_Elements);
  f("m_DisplaySymbol", m_DisplaySymbol), f("m_DisplayNumber", m_DisplayNumber);
  f("m_Sounds", m_Sounds), f("m_EvolutionIcons", m_EvolutionIcons);
  f.Operation("OnBackButton", this, &GridComponentsHandler::OnBackButton);
}

Vector2 GridComponentsHandler::PlaceOf(const BlobDescription& element) const {
  return {(static_cast<float>(element.x) - 9.5f) * kCell, (5.5f - static_cast<float>(element.y)) * kCell};
}

Rect GridComponentsHandler::TableBounds() const {
  Vector2 low = PlaceOf(m_Elements->All().at(0)), high = low;
  for (const BlobDescription& element : m_Elements->All()) {
    const Vector2 at = PlaceOf(element);
    low = {std::min(low.x, at.x), std::min(low.y, at.y)};
    high = {std::max(high.x, at.x), std::max(high.y, at.y)};
  }
  return {low.x - kHalf, low.y - kHalf, high.x - low.x + 2 * kHalf, high.y - low.y + 2 * kHalf};
}

void GridComponentsHandler::OnStart() {
  tracker_.emplace(EvolutionTracker::DefaultPath());
  ShowSymbols();
  iconPlaces_.resize(m_EvolutionIcons.size());
  const BlobDescription* last = m_Elements->Find(tracker_->LastUsedElement());
  PickGridComponent(last ? *last : m_Elements->All().at(0), false);
  view_.Start(*m_Camera, TableBounds(), PlaceOf(*current_));
}

void GridComponentsHandler::ShowSymbols() {
  for (const BlobDescription& element : m_Elements->All()) {
    if (!tracker_->ElementHasBeenEvolved(element.AtomicNumber)) continue;
    Ref<SceneObject> sign = Instantiate(Ref<SceneObject>(&m_Symbol->Owner()), &Owner());
    sign->SetPosition(Vector3(PlaceOf(element) + Vector2(0, -0.32f), -1));
    sign->Get<TextMesh>()->SetText(element.Symbol);
    sign->SetActive(true);
  }
}

void GridComponentsHandler::OnBackButton() {
  isLeaving_ = true;
  view_.LeaveScene();
}

void GridComponentsHandler::OnFrame() {
  static constexpr float kReveal = 1.6f;
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  FollowFingers();
  if (view_.Tick(seconds) && GoToScene("Lab.scene")) LabController::ComesFromTable = true;
  if (!areIconsShown_ && time_ > kReveal) ShowEvolutionIcons(*current_);
  MoveIcons(seconds);
  for (BlobFaceController* face : {&face_, &displayFace_})
    face->Tick(seconds, face == &face_ ? Vector2() : kDisplay);
  jump_ = std::max(0.0f, jump_ - seconds);
  hop_ = std::max(0.0f, hop_ - seconds);
  shake_ = std::max(0.0f, shake_ - seconds);
  const std::vector<BlobDescription>& all = m_Elements->All();
  if (jump_ <= 0 && tracker_->Count() >= all.size()) {  // nothing is left to find: they dance
    jumping_ = all[static_cast<size_t>(Random::Range(0, static_cast<int>(all.size())))].Symbol;
    jump_ = 0.6f;
  }
  Paint();
}

// --- Fingers

void GridComponentsHandler::FollowFingers() {
  static constexpr float kMinDrag = 0.7f;  // farther, and it wasn't a tap
  Ref<EventSystem> canvases = World::FindFirst<EventSystem>();
  for (const Touch& touch : Input::Touches()) {
    const Vector2 at = WorldAt(*m_Camera, touch.position);
    face_.LookAt(at);
    displayFace_.LookAt(at);
    auto known = std::find_if(fingers_.begin(), fingers_.end(),
                              [&](const Touch& finger) { return finger.finger == touch.finger; });
    if (known != fingers_.end())
      *known = touch;
    else if (touch.phase == TouchPhase::kBegan && fingers_.size() < 2 &&
             !(canvases && canvases->IsPointerOverObject(touch.finger))) {
      fingers_.push_back(touch);
      if (fingers_.size() == 1) Press(touch.position);
    }
  }
  const bool isTap = fingers_.size() == 1 && Distance(WorldAt(*m_Camera, fingers_[0].position),
                                                      WorldAt(*m_Camera, pressedAt_)) < kMinDrag;
  if (!isTap) {
    pressed_ = nullptr;
    isDisplayPressed_ = false;
  }
  if (isTap && fingers_[0].phase == TouchPhase::kEnded) Release();
  std::vector<Vector2> places;
  for (const Touch& finger : fingers_) places.push_back(finger.position);
  view_.Move(places, Time::DeltaTime());
  std::erase_if(fingers_, [](const Touch& finger) {
    return finger.phase == TouchPhase::kEnded || finger.phase == TouchPhase::kCancelled;
  });
}

void GridComponentsHandler::Press(Vector2 at) {
  pressedAt_ = at;
  const Vector2 place = WorldAt(*m_Camera, at);
  isDisplayPressed_ = Distance(place, kDisplay) < 1.3f;
  pressed_ = isDisplayPressed_ ? nullptr : NearestTo(place);
}

void GridComponentsHandler::Release() {
  const BlobDescription* picked = isDisplayPressed_ ? current_ : pressed_;
  pressed_ = nullptr;
  isDisplayPressed_ = false;
  if (!picked || isLeaving_) return;
  const BlobEvo* way = WayTo(*picked);
  if (!way) return PickGridComponent(*picked, true);
  static constexpr const char* stations[] = {"", "Burner", "Spinner", "Freezer", "Oscillator", "Mixer"};
  PlaySound(m_Sounds, LabSound::Tool);
  if (AreIconsClickable()) {
    if (GoToScene("Lab.scene")) LabController::NextStation = stations[static_cast<size_t>(way->Condition)];
  } else {
    shaken_ = static_cast<size_t>(way->Condition) - 1;
    shake_ = 1;
  }
}

// Cells are smaller than fingers: the nearest one that can be picked is meant.
const BlobDescription* GridComponentsHandler::NearestTo(Vector2 at) const {
  const BlobDescription* nearest = nullptr;
  float away = 1.1f * kCell;
  for (const BlobDescription& element : m_Elements->All()) {
    const float distance = Distance(at, PlaceOf(element));
    if (distance >= away || !(tracker_->ElementHasBeenEvolved(element.AtomicNumber) || WayTo(element)))
      continue;
    nearest = &element;
    away = distance;
  }
  return nearest;
}

void GridComponentsHandler::PickGridComponent(const BlobDescription& element, bool pickedByPlayer) {
  if (&element != current_) voice_.SetSymbol(element);
  current_ = &element;
  m_DisplaySymbol->SetText(element.Symbol);
  m_DisplayNumber->SetText(std::to_string(element.AtomicNumber));
  jumping_ = element.Symbol;
  jump_ = hop_ = kHop;
  if (!pickedByPlayer) return;
  tracker_->EvolveElement(element.Symbol, element.AtomicNumber);
  displayFace_.Name(voice_.SayName());
  ShowEvolutionIcons(element);
}

// --- Where it can go from here

bool GridComponentsHandler::AreIconsClickable() const { return tracker_->Count() < 5; }

const BlobEvo* GridComponentsHandler::WayTo(const BlobDescription& element) const {
  if (!areIconsShown_ || tracker_->ElementHasBeenEvolved(element.AtomicNumber)) return nullptr;
  auto found = std::find_if(current_->evos.begin(), current_->evos.end(),
                            [&](const BlobEvo& evo) { return evo.TargetDescription == element.Symbol; });
  return found == current_->evos.end() ? nullptr : &*found;
}

void GridComponentsHandler::ShowEvolutionIcons(const BlobDescription& element) {
  areIconsShown_ = true;
  for (const Ref<SceneObject>& icon : m_EvolutionIcons) icon->SetActive(false);
  for (const BlobEvo& evo : element.evos) {
    const BlobDescription* target = m_Elements->Find(evo.TargetDescription);
    const size_t index = static_cast<size_t>(evo.Condition) - 1;
    if (!target || index >= m_EvolutionIcons.size() || tracker_->ElementHasBeenEvolved(target->AtomicNumber))
      continue;
    m_EvolutionIcons[index]->SetPosition(Vector3(PlaceOf(element), -1));
    m_EvolutionIcons[index]->SetActive(true);
    iconPlaces_[index] = PlaceOf(*target);
  }
}

// They fly there from the element.
void GridComponentsHandler::MoveIcons(float seconds) {
  static constexpr float kSize = 0.5f;
  for (size_t i = 0; i < m_EvolutionIcons.size(); ++i) {
    SceneObject& icon = *m_EvolutionIcons[i];
    const Vector2 at = icon.Position().XY();
    icon.SetPosition(Vector3(at + (iconPlaces_[i] - at) * Clamp01(6 * seconds), -1));
    icon.SetLocalScale(kSize *
                       (1 + (AreIconsClickable() ? 0.09f * std::sin(6 * time_ + static_cast<float>(i)) : 0)));
    icon.SetEulerAngles({0, 0, i == shaken_ ? 20 * std::sin(30 * shake_) * shake_ : 0});
  }
}

// --- The picture

void GridComponentsHandler::Paint() {
  Mesh& mesh = Pictures::PaintedToy::EmptyMesh(*m_Cells);
  Painter painter(mesh);
  PaintDisplay(painter);
  for (const BlobDescription& element : m_Elements->All()) {
    const Vector2 at = PlaceOf(element);
    const Rect cell{at.x - kHalf, at.y - kHalf, 2 * kHalf, 2 * kHalf};
    if (!tracker_->ElementHasBeenEvolved(element.AtomicNumber)) {
      painter.Box(cell, 0.16f, {1, 1, 1, &element == pressed_ ? 0.6f : 0.28f});
      continue;
    }
    if (&element == current_)
      painter.Box({cell.x - 0.06f, cell.y - 0.06f, cell.width + 0.12f, cell.height + 0.12f}, 0.2f,
                  {1, 0.8f, 0.27f});
    const float light = &element == pressed_ ? 0.95f : 0.8f;
    painter.Box(cell, 0.16f, Shade(element.BlobColor, light), Shade(element.BlobColor, light - 0.25f));
    const float hop = element.Symbol == jumping_ ? 0.5f * std::abs(std::sin(10 * jump_)) * jump_ : 0;
    face_.Paint(painter, BlobLook::Still(element, at + Vector2(0, 0.13f + hop), 0.17f), element);
  }
  Pictures::PaintedToy::Show(mesh);
}

// The current element, large, and a magnet beside the sign of a magnetic one.
void GridComponentsHandler::PaintDisplay(Painter& painter) {
  static constexpr float kScale = 0.66f;
  const Vector2 foot = kDisplay - Vector2(0, current_->Height * kScale),
                middle = kDisplay + Vector2(0, 0.4f * std::abs(std::sin(10 * hop_)) * hop_);
  painter.Spot(foot, Vector2(1.05f, 0.16f) * current_->Width * kScale, {0.1f, 0.15f, 0.4f, 0.35f});
  displayFace_.Paint(painter, BlobLook::Still(*current_, middle, kScale), *current_);
  if (!current_->Magnetic) return;
  const std::span<const ToyTemplate> toys = ToyTemplates();
  painter.SetPlace([](Vector2 point) { return Vector2(-1.05f, 2.25f) + point * 0.45f; });
  std::find_if(toys.begin(), toys.end(), [](const ToyTemplate& toy) {
    return toy.isMagnetic;
  })->Paint(painter, {});
  painter.SetPlace({});
}

}  // namespace Periodo
