/*
 * Shows the species on a board, with lines to what the chosen one can become, and lets its
 * character stand in front. OnStart lays out the plants and may begin the reveal of a newly
 * evolved one; after that OnFrame moves everything and paints last. Touches go to the character
 * first, then to the board. plants_, selected_ and hovered_ belong together: both indices point
 * into the list, and a hovered_ equal to its size means that nothing is pressed.
 */
#include "modules/Greenvat/flat/chart/ChartController.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Text.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kWidestColumn = 2.3f, kMargin = 0.45f, kRow = 1.95f, kFirstRow = 2.4f, kHighest = 4.2f,
                       kPlantSize = 0.47f, kFloor = -4.3f;
static constexpr Vector2 kHeart{0, 0.7f};  // of a plant, from its foot
static constexpr Vector2 kCrossBreedPlace{-5, -4.1f}, kCarePlace{-0.7f, -3.55f};
// RevealNewSpecies brings the camera back to kView, so the scene's camera should have that size to
// begin with.
static constexpr float kView = 5, kNearer = 2.2f, kZoomTime = 1, kBang = 1.6f;
static constexpr int kColumns = 7;
static constexpr size_t kMostLines = 4;
static constexpr Color kShadow{0.17f, 0.25f, 0.22f, 1}, kRing{1, 0.78f, 0.27f, 1},
    kArrow{0.35f, 0.70f, 0.41f, 1}, kDrop{0.36f, 0.68f, 0.96f, 1}, kSun{1, 0.70f, 0.2f, 1},
    kBolt{0.91f, 0.36f, 0.62f, 1};
// Indexed by the value of NutrientType, so the order has to follow that enum.
static constexpr Color kNutrients[] = {
    {0.60f, 0.42f, 0.26f, 1}, {0.69f, 0.42f, 0.88f, 1}, {0.61f, 0.77f, 0.24f, 1}};
static constexpr Color kWhite{1, 1, 1, 1}, kCross{0.89f, 0.28f, 0.24f, 1};

void ChartController::Fields(FieldVisitor& f) {
  SceneController::Fields(f);
  f("m_Board", m_Board), f("m_Plants", m_Plants);
  f("m_Names", m_Names), f("m_LocalizedText", m_LocalizedText), f("m_LatinText", m_LatinText);
}

void ChartController::OnStart() {
  SceneController::OnStart();
  // The room goes far beyond the columns on the right, as characters come in from 10 or 11 and
  // leave towards 12.
  room_.left = -9;
  room_.right = 30;
  room_.floorNear = kFloor;
  room_.floorFar = kFloor + 0.2f;
  const std::vector<PlantBlueprint>& species = Species().Plants();
  const float half = ItsCamera().orthographicSize * ItsCamera().Aspect();
  // Narrow views squeeze the columns: at 4:3 and a size of 5, half is 6.67 and a column 1.78 wide
  // instead of 2.3.
  column_ = std::min(kWidestColumn, 2 * (half - kMargin) / kColumns);
  for (size_t i = 0; i < species.size(); ++i) {
    PlantSaveData data;
    data.baseType = species[i].type;
    data.colorSetIndex = species[i].colorSetIndex;
    data.breedAttributes = species[i].breedAttributes;
    const bool isKnown = Data().IsPlantTypeUnlocked(species[i].type);
    // An unknown species keeps the id 0 on the chart, and that is what bars it from being chosen.
    if (isKnown) data.id = Data().GetOrCreatePlantIDForType(species[i].type);
    const int place = static_cast<int>(i) + 1;  // the corner is the back button's
    // The first species has place 1 and stands two columns left of the middle at 2.4. The seventh
    // has place 7, which wraps to the first column of the next row, at 0.45.
    AddPlant(data,
             {column_ * (static_cast<float>(place % kColumns) - (kColumns - 1) / 2.0f),
              kFirstRow - kRow * static_cast<float>(place / kColumns)},
             isKnown);
  }
  // The newest cross-breed has a place of its own.
  if (!Data().LatestCrossBreeds().empty())
    AddPlant(Data().LatestCrossBreeds().front(), kCrossBreedPlace, true);
  const PlantSaveData& current = CurrentPlant();
  // The id finds the very plant, bred or not. One that has no entry of its own is shown by its
  // species.
  auto shown = std::ranges::find(plants_, current.id, &ChartPlant::id);
  if (shown == plants_.end())
    shown = std::ranges::find_if(
        plants_, [&](const ChartPlant& plant) { return plant.view->Species().type == current.baseType; });
  selected_ = static_cast<size_t>(shown - plants_.begin());
  MakeCharacter(current.id, 10);
  // The flag is taken and cleared in one go, so that coming back to the chart doesn't play the
  // reveal again.
  if (!std::exchange(Game().openWithEvolvedPlant, false))
    return ShowNames(*plants_[selected_].view), DrawLinesForPlant(plants_[selected_]);
  revealTime_ = 0;
  PlantView& plant = *plants_[selected_].view;
  // It is known by now and was added in full colour, so it has to be darkened again until the
  // bang.
  plant.isSilhouette = true;
  plant.tint = kShadow;
}

void ChartController::AddPlant(const PlantSaveData& data, Vector2 at, bool isKnown) {
  // Each one waits 0.05 longer than the one before, so they pop up in turn: the tenth after 0.7
  // seconds.
  ChartPlant plant{std::make_unique<PlantView>(Species(), data), isKnown ? data.id : 0, at, 0,
                   0.25f + 0.05f * static_cast<float>(plants_.size())};
  plant.view->at = at;
  plant.view->scale = 0;
  plant.view->isSilhouette = !isKnown;
  if (!isKnown) plant.view->tint = kShadow;
  plants_.push_back(std::move(plant));
}

void ChartController::MakeCharacter(int32_t id, float x) {
  const PlantSaveData* data = Data().GetDataForPlantId(id);
  // The character keeps references to the room and the particles, so both have to outlive it. An
  // id without data falls back to the current plant.
  character_ = std::make_unique<CharacterPlant>(Surroundings{Species(), Sounds(), room_, particles_},
                                                data ? *data : CurrentPlant(), Vector2(x, kFloor));
  character_->size = 0.86f;
  character_->SetTarget({4.3f, kFloor}, true);
}

// --- Choosing

ChartController::ChartPlant* ChartController::PlantAtPosition(Vector2 at) {
  // A plant answers for its whole cell, from 0.2 below its foot to 1.75 above, not for its
  // outline.
  for (ChartPlant& plant : plants_)
    if (std::abs(at.x - plant.at.x) < column_ / 2 && at.y > plant.at.y - 0.2f &&
        at.y < plant.at.y + kRow - 0.2f)
      return &plant;
  return nullptr;
}

ChartController::ChartPlant* ChartController::ChartPlantForType(int32_t type) {
  // A bred plant reports its base species as its own, so without the second check a line could end
  // at the cross-breed's place.
  for (ChartPlant& plant : plants_)
    if (plant.view->Species().type == type && !plant.view->Data().isCrossBred) return &plant;
  return nullptr;
}

void ChartController::OnFingerDown(const Finger& finger) {
  if (IsRevealing()) return;
  touchStart_ = finger.at;
  // The character stands in front of the board and gets the touch before any plant behind it.
  if ((isCharacterTouched_ = character_->view.Contains(finger.at)))
    return character_->OnTouchStart(finger.at);
  ChartPlant* plant = PlantAtPosition(finger.at);
  if (!plant || !plant->id) return;
  hovered_ = static_cast<size_t>(plant - plants_.data());
  Sounds().Play("Press");
}

void ChartController::OnFingerHeld(const Finger& finger) {
  for (ChartPlant& plant : plants_) plant.view->lookAt = finger.at;
  if (isCharacterTouched_)
    character_->OnTouchUpdate(finger.at);
  else
    character_->reactor.LookAt(finger.at, 0, 1, 1);
  // Sliding off gives the choice up for this touch; sliding back doesn't bring it back.
  if (hovered_ < plants_.size() && PlantAtPosition(finger.at) != &plants_[hovered_])
    hovered_ = plants_.size();
}

void ChartController::OnFingerUp(const Finger& finger, bool cancelled) {
  // A touch that has moved less than 0.3 counts as a tap, and a cancelled one doesn't.
  if (isCharacterTouched_) character_->OnTouchEnd(!cancelled && Distance(finger.at, touchStart_) < 0.3f);
  isCharacterTouched_ = false;
  if (hovered_ < plants_.size() && !cancelled) SelectPlant(hovered_);
  hovered_ = plants_.size();
}

void ChartController::SelectPlant(size_t index) {
  selected_ = index;
  selectionTime_ = 0;
  ChartPlant& plant = plants_[index];
  plant.view->Animate(ReactionEnum::Jump);
  Sounds().Play("Select");
  ShowNames(*plant.view);
  particles_.Confetti(plant.at + Vector2(0, 1), 12, 3, 0.8f);
  DrawLinesForPlant(plant);
  Game().savedNurtureEffect = NurtureEffectType::None;
  ChangeCurrentPlant(plant.id);
  // This is just a request. SwitchCharacter makes the new character once the old one has run off.
  newPlantId_ = plant.id;
  if (!isCharacterTouched_) character_->SetTarget({12, kFloor}, true);
}

// Nobody has named those that were bred.
void ChartController::ShowNames(const PlantView& plant) {
  const PlantBlueprint& species = plant.Species();
  const bool isBred = plant.Data().isCrossBred;
  if (m_LatinText) m_LatinText->SetText(isBred ? "???" : species.latinName);
  if (m_LocalizedText && m_Names)
    m_LocalizedText->SetText(isBred ? "???" : m_Names->GetString(species.name, species.latinName));
}

void ChartController::DrawLinesForPlant(const ChartPlant& plant) {
  lines_.clear();
  const PlantBlueprint& species = plant.view->Species();
  for (const EvolutionInfo& evolution : species.evolutions)
    if (ChartPlant* to = ChartPlantForType(evolution.evolvesTo))
      lines_.push_back({plant.at + kHeart, to->at + kHeart, !to->id, evolution.trigger});
  for (const PlantBlueprint& result : Species().Plants()) {
    // A species can be either parent of a result; the partner is then the other one. The line is
    // left out while the partner is unknown, though an unknown result is shown.
    if (result.crossBreedA != species.type && result.crossBreedB != species.type) continue;
    const ChartPlant *to = ChartPlantForType(result.type),
                     *partner = ChartPlantForType(result.crossBreedA == species.type ? result.crossBreedB
                                                                                     : result.crossBreedA);
    if (to && partner && partner->id)
      lines_.push_back({plant.at + kHeart, to->at + kHeart, !to->id, NurtureEffectType::None,
                        std::make_shared<PlantView>(Species(), partner->view->Data())});
  }
  // What is still unknown is worth most.
  std::ranges::stable_sort(lines_, std::greater{}, &ChartLine::isNews);
  if (lines_.size() > kMostLines) lines_.resize(kMostLines);
  // Around those between, by turns on either side and each farther out than the one before.
  for (size_t i = 0; i < lines_.size(); ++i) {
    // Gives 1.7, -1.7, 3.5 and -3.5 for the four lines.
    const float far = (1.7f + 1.8f * static_cast<float>(i / 2)) * (i % 2 ? -1.0f : 1.0f);
    // Lines that go nearly straight up bow sideways, the others up or down. The curve's middle
    // gets just half of the bow, hence the doubled kHighest: the limit puts that middle at 4.2 at
    // most.
    lines_[i].bow = std::abs(lines_[i].to.x - lines_[i].from.x) < 1
                        ? Vector2(far, 0)
                        : Vector2(0, std::min(far, 2 * kHighest - lines_[i].from.y - lines_[i].to.y));
  }
}

// The view goes to the new one, which is still a shadow; there is a bang, and then it shows what can become
// of it.
void ChartController::RevealNewSpecies(float seconds) {
  if (!IsRevealing()) return;
  const float before = std::exchange(revealTime_, revealTime_ + seconds);
  const ChartPlant& plant = plants_[selected_];
  // Comparing the time before and after makes the bang come once, even if a long frame skips past
  // the moment.
  if (before < kBang && revealTime_ >= kBang) {
    plant.view->isSilhouette = false;
    plant.view->tint = {1, 1, 1, 0};
    plant.view->Animate(ReactionEnum::Jump);
    particles_.Confetti(plant.at + kHeart, 46, 3.4f, 0.8f);
    Sounds().Play("New");
    DrawLinesForPlant(plant);
  }
  // Time has moved on since the check at the top, so this holds in the last frame of the reveal
  // alone, and the name stays hidden until then.
  if (!IsRevealing()) ShowNames(*plant.view);
  // Rises from 0 to 1 in the first second and falls back in the last, which takes the camera's
  // size from 5 to 2.8 and back.
  const float near = SmoothStep(0, 1, revealTime_ / kZoomTime) *
                     (1 - SmoothStep(0, 1, (revealTime_ - kRevealTime + kZoomTime) / kZoomTime));
  ItsCamera().orthographicSize = kView - kNearer * near;
  // The camera may move as far as the zoom has freed, 2.2 up or down at its nearest, so it doesn't
  // show what lies outside the usual view. As the zoom ends this shrinks to 0 and centres it
  // again.
  const float most = kView - ItsCamera().orthographicSize, wide = most * ItsCamera().Aspect();
  const Vector2 middle = plant.at + kHeart;
  Vector3 place = ItsCamera().Owner().LocalPosition();
  place.x = Clamp(middle.x, -wide, wide);
  place.y = Clamp(middle.y, -most, most);
  ItsCamera().Owner().SetLocalPosition(place);
}

// The one in front runs off, and the chosen one comes.
void ChartController::SwitchCharacter(float seconds) {
  character_->Tick(seconds);
  if (!newPlantId_ || character_->HasTouch() || character_->IsInAirState()) return;
  // The target is set anew in each frame, as a finger may have led the character elsewhere
  // meanwhile. Past 10.5 it is replaced.
  if (character_->position.x < 10.5f) return character_->SetTarget({12, kFloor}, true);
  MakeCharacter(std::exchange(newPlantId_, 0), 11);
  character_->reactor.React(ReactionEnum::Hello, 1.3f);
}

void ChartController::OnFrame() {
  SceneController::OnFrame();
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  selectionTime_ += seconds;
  for (size_t i = 0; i < plants_.size(); ++i) {
    ChartPlant& plant = plants_[i];
    if ((plant.wait -= seconds) < 0) plant.grown = MoveTowards(plant.grown, 1, seconds * 3);
    const float bigger = i == hovered_ ? 1.18f : i == selected_ ? 1.08f : 1;
    plant.view->scale =
        Lerp(plant.view->scale, kPlantSize * bigger * EaseOut(Easing::kBack, plant.grown), seconds * 16);
    // Worked out from the fixed place in plant.at, so the hops don't add up.
    plant.view->at =
        plant.at + Vector2(0, i == selected_ ? 0.1f * std::abs(std::sin(selectionTime_ * 2.5f)) : 0);
    plant.view->Tick(seconds);
  }
  for (ChartLine& line : lines_) line.drawn = MoveTowards(line.drawn, 1, seconds * 1.6f);
  SwitchCharacter(seconds);
  RevealNewSpecies(seconds);
  particles_.Tick(seconds);
  Paint();
}

// --- What is seen

static void PaintCareIcon(PlantPainter& painter, Vector2 at, NurtureEffectType care, float size) {
  painter.Spot(at, Vector2(0.42f, 0.42f) * size, kWhite);
  switch (care) {
    case NurtureEffectType::Wet:
      painter.Blade(at + Vector2(0, -0.1f * size), 90, 0.42f * size, 0.3f * size, kDrop);
      painter.Ball(at - Vector2(0, 0.06f * size), Vector2(0.17f, 0.17f) * size, kDrop);
      break;
    case NurtureEffectType::Warm:
      for (int i = 0; i < 8; ++i)
        painter.Blade(at, 45 * static_cast<float>(i), 0.34f * size, 0.12f * size, kSun);
      painter.Ball(at, Vector2(0.18f, 0.18f) * size, kSun);
      break;
    // Whatever is neither Wet nor Warm gets the bolt.
    default:
      painter.Triangle(at + Vector2(0.1f, 0.3f) * size, at + Vector2(-0.2f, -0.04f) * size,
                       at + Vector2(0.06f, -0.04f) * size, kBolt);
      painter.Triangle(at + Vector2(-0.1f, -0.3f) * size, at + Vector2(0.2f, 0.05f) * size,
                       at + Vector2(-0.06f, 0.05f) * size, kBolt);
  }
}

void ChartController::PaintLine(PlantPainter& painter, const ChartLine& line) const {
  // The point over is not on the curve; it pulls the curve towards it, and on() blends twice to
  // get a point of the arc.
  const Vector2 way = line.to - line.from, over = (line.from + line.to) * 0.5f + line.bow;
  auto on = [&](float t) { return Lerp(Lerp(line.from, over, t), Lerp(over, line.to, t), t); };
  // The length is an estimate, good enough to keep clear of both plants. At 8 the dots run from
  // 0.0875 to 0.9 of the way, and there are 24 of them.
  const float length = way.Length() + 0.9f * line.bow.Length(), from = 0.7f / length, to = 1 - 0.8f / length;
  const int dots = std::max(4, RoundToInt(length * 3));
  for (int i = 0; i < dots; ++i) {
    const float t = static_cast<float>(i) / static_cast<float>(dots - 1);
    if (t <= line.drawn) painter.Spot(on(Lerp(from, to, t)), {0.075f, 0.075f}, kArrow);
  }
  // Arrowhead and picture wait until the last dot is there.
  if (line.drawn < 1) return;
  const Vector2 tip = on(to), along = (on(to) - on(to - 0.08f)).Normalized(), side(-along.y, along.x);
  painter.Triangle(tip + along * 0.28f, tip + side * 0.2f, tip - side * 0.2f, kArrow);
  const Vector2 middle = on(0.5f);
  if (!line.partner) return PaintCareIcon(painter, middle, line.care, 0.85f);
  painter.Spot(middle, {0.38f, 0.38f}, kWhite);
  // The partner's view belongs to the line and is ticked here alone, so painting a line twice in a
  // frame would make it move too fast.
  line.partner->TickPortrait(Time::DeltaTime(), middle, 0.31f);
  line.partner->Paint(painter);
}

// What the chosen one likes, and what it doesn't.
void ChartController::PaintCare(PlantPainter& painter) const {
  const PlantBlueprint& species = plants_[selected_].view->Species();
  const float size = EaseOut(Easing::kBack, Clamp01(selectionTime_ * 3));
  int place = 0;
  auto next = [&](bool likes) {
    // Places are handed out from left to right, starting at -2.8 and 1.05 apart, in the order of
    // the calls.
    const Vector2 at = kCarePlace + Vector2(1.05f * static_cast<float>(place++) - 2.1f, 0);
    painter.Spot(at, Vector2(0.5f, 0.5f) * size, likes ? kArrow : kCross);
    return at;
  };
  PaintCareIcon(painter, next(species.likesLight), NurtureEffectType::Warm, size);
  PaintCareIcon(painter, next(species.likesWater), NurtureEffectType::Wet, size);
  for (NutrientType type : {NutrientType::Manure, NutrientType::Chemical, NutrientType::Fertilizer}) {
    // A nutrient it doesn't mind takes no place, and the next one moves up.
    if (!species.LikesNutrient(type) && !species.DislikesNutrient(type)) continue;
    const Vector2 at = next(species.LikesNutrient(type));
    painter.Spot(at, Vector2(0.42f, 0.42f) * size, kWhite);
    painter.Box(at - Vector2(0, 0.03f), Vector2(0.17f, 0.2f) * size, 0.06f * size,
                kNutrients[static_cast<size_t>(type)]);
    painter.Box(at + Vector2(0, 0.21f * size), Vector2(0.1f, 0.05f) * size, 0.03f * size,
                Darker(kNutrients[static_cast<size_t>(type)]));
  }
}

void ChartController::Paint() {
  PlantPainter far(*m_Board);
  const ChartPlant& selected = plants_[selected_];
  // Painted before the plants, so that the ring lies behind the chosen one.
  far.Spot(selected.at + kHeart, Vector2(0.86f, 0.98f) * (1 + 0.03f * std::sin(time_ * 4)),
           kRing.WithAlpha(0.55f));
  // More entries than species means that a cross-breed was added at the end.
  if (plants_.size() > Species().Plants().size())
    far.Box(kCrossBreedPlace + kHeart, {0.95f, 1.05f}, 0.3f, {1, 1, 1, 0.7f});
  for (const ChartPlant& plant : plants_) plant.view->Paint(far);
  // What follows is given in the board's own coordinates, so the place goes back to zero.
  far.SetPlace({});
  for (const ChartLine& line : lines_) PaintLine(far, line);
  far.SetPlace({});
  PaintCare(far);
  far.Show();

  // Shown after the board, with the shadow first and the particles last, so that confetti falls in
  // front of the character.
  PlantPainter painter(*m_Plants);
  character_->view.PaintShadow(painter, character_->GroundY());
  character_->Paint(painter);
  particles_.Paint(painter);
  painter.Show();
}

}  // namespace Greenvat::Flat
