/*
 * Runs a small landscape that fingers shape and plant, and paints it anew each frame from flat
 * coloured shapes. OnStart creates the Nature that holds ground, trees and animals; it must exist
 * before a finger or a frame arrives. A finger's place is turned back from the picture to the
 * ground and goes through Use to the selected tool, which changes Nature. Each frame ticks Nature
 * and then paints it, strip by strip from the back, with SeenAt as the one rule for where a ground
 * point appears.
 */
#include "modules/Wildmere/Landscape.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Wildmere {

// A ground point at depth 5 and height 1 is seen at -5.5 + 2.9 + 0.85 = -1.75. Heights below 0 are
// seen as 0, so water lies flat.
static constexpr float kFront = -5.5f, kTilt = 0.58f, kLift = 0.85f;  // how depth and height are seen
static constexpr Color kInk{0.17f, 0.14f, 0.25f, 1}, kWhite{1, 1, 1, 1};
// Use casts the index to TreeCategory, so the order has to follow that enum. The tools for
// planting go by the same names.
static constexpr const char* kTrees[] = {"Pine", "Birch", "Spruce", "Alder", "Oak"};

void ToolButton::Fields(FieldVisitor& f) { f("name", name), f("mark", mark); }

void Landscape::Fields(FieldVisitor& f) {
  PaintedToy::Fields(f);
  f("m_Ground", m_Ground), f("m_Tools", m_Tools);
  f.Operation("SelectTool", this, &Landscape::SelectTool);
}

void Landscape::OnStart() {
  nature_ = std::make_unique<Nature>();
  nature_->OnAnimalSpawned = {this, &Landscape::OnAnimalSpawned};
  SelectTool("Birch");
}

void Landscape::SelectTool(const std::string& name) {
  tool_ = name;
  for (const ToolButton& tool : m_Tools)
    if (tool.mark) tool.mark->SetActive(tool.name == name);
  PlaySound(kSelect);
}

void Landscape::OnAnimalSpawned(const Animal& animal) {
  Log::Info("[Wildmere] somebody moves in: " + std::to_string(static_cast<int>(animal.category)));
  PlaySound(kNewAnimal, 1.5f - 0.12f * static_cast<float>(animal.category));
}

void Landscape::OnFrame() {
  time_ += Time::DeltaTime(), soundTimer_ -= Time::DeltaTime();
  PaintedToy::OnFrame();
  // Comes before painting, so that the picture shows this frame's state.
  nature_->Tick(Time::DeltaTime());
  Paint();
}

// --- Fingers

Vector2 Landscape::SeenAt(Vector2 ground, float height) const { return {ground.x, kFront + ground.y * kTilt + std::max(0.0f, height) * kLift}; }

// Hills hide what lies behind them: the nearest place that is seen there counts.
Vector2 Landscape::GroundAt(Vector2 seen) const {
  // Searches from the front in steps of 0.1. On flat ground at height 0, a seen height of -2.6 is
  // reached at about y 5. If nothing is found, the result lies beyond the back edge, for Use to
  // turn away.
  for (float y = 0; y < Terrain::kDepth; y += 0.1f)
    if (SeenAt({seen.x, y}, nature_->Ground().HeightAt({seen.x, y})).y >= seen.y) return {seen.x, y};
  return {seen.x, Terrain::kDepth + 1};
}

void Landscape::OnFingerHeld(const Finger& finger) {
  Use(GroundAt(finger.at), Distance(finger.at, last_));
  last_ = finger.at;
}

void Landscape::Use(Vector2 at, float moved) {
  if (!Terrain::IsInside(at, 0)) return;
  // A held finger comes here again and again; a sound is let through only when the delay set by
  // the last one has run out.
  auto sound = [&](Sound which, float delay) {
    if (soundTimer_ <= 0) PlaySound(which, Random::Range(0.9f, 1.15f)), soundTimer_ = delay;
  };
  if (tool_ == "Raise" || tool_ == "Dig") {
    // A resting finger works, too, but slowly.
    float strength = (moved * 0.16f + Time::DeltaTime() * 0.5f) * (tool_ == "Dig" ? -1.0f : 1.0f);
    // A move of 0.5 adds 0.08 to the strength, resting adds 0.5 a second, and Dig makes the sum
    // negative.
    nature_->Raise(at, strength);
    // The height is read after the change, so the stroke that first goes below 0 already sounds
    // like water.
    return sound(nature_->Ground().HeightAt(at) < 0 ? kWater : kEarth, 0.16f);
  }
  if (tool_ == "Axe") {
    if (nature_->CutTrees(at)) sound(kCut, 0.1f);
    return;
  }
  for (size_t i = 0; i < std::size(kTrees); ++i)
    if (tool_ == kTrees[i] && nature_->PlantTree(at, static_cast<TreeCategory>(i))) sound(kPlant, 0.07f);
}

// --- What is seen

static Color GroundColor(float height, float slope) {
  // Heights rise from band to band, and a later match replaces an earlier one: 0.47 lies halfway
  // between 0.14 and 0.8 and gets half of each colour.
  static constexpr struct { float height; Color color; } bands[] = {{0.0f, {0.93f, 0.84f, 0.62f, 1}}, {0.14f, {0.62f, 0.79f, 0.3f, 1}}, {0.8f, {0.48f, 0.7f, 0.28f, 1}},
                                                                    {1.25f, {0.62f, 0.6f, 0.62f, 1}},  {1.8f, {0.72f, 0.71f, 0.76f, 1}}, {2.1f, {0.97f, 0.98f, 1, 1}}};
  Color color = bands[0].color;
  for (size_t i = 1; i < std::size(bands); ++i)
    if (height > bands[i - 1].height) color = Lerp(bands[i - 1].color, bands[i].color, (height - bands[i - 1].height) / (bands[i].height - bands[i - 1].height));
  // Ground that rises to the right is darkened and ground that falls is lightened, as if lit from
  // the right. The caps keep the band's colour visible on steep slopes.
  return slope > 0 ? Lerp(color, kInk, std::min(0.4f, slope * 0.5f)) : Lerp(color, kWhite, std::min(0.25f, -slope * 0.35f));
}

Color Landscape::ColorAt(int column, int row) const {
  const Terrain& ground = nature_->Ground();
  const float height = ground.Height(column, row);
  if (height > 0) {
    // At the edge one neighbour is the column itself, so the slope comes out half as steep there.
    int left = std::max(0, column - 1), right = std::min(Terrain::kColumns - 1, column + 1);
    return GroundColor(height, (ground.Height(right, row) - ground.Height(left, row)) / Terrain::kStep * 0.5f);
  }
  // Ripples of 0.07 either way run over the depth colour; a depth of 0.5 alone is 0.65 of the way
  // to the dark blue.
  float shine = 0.07f * std::sin(time_ * 1.8f + static_cast<float>(column) * 0.7f + static_cast<float>(row) * 1.9f);
  return Lerp(Color{0.42f, 0.8f, 0.92f, 1}, Color{0.16f, 0.5f, 0.78f, 1}, -height * 1.3f + shine);
}

void Landscape::PaintRow(Pictures::FlatPainter& painter, int row) const {
  // Clears the placing that a tree or an animal left in the painter.
  painter.SetPlace({});
  auto corner = [&](int column, int r) -> Pictures::FlatPainter::Corner {
    return {SeenAt(Terrain::PointOf(column, r), nature_->Ground().Height(column, r)), ColorAt(column, r)};
  };
  Pictures::FlatPainter::Corner front = corner(0, row), back = corner(0, row + 1);
  for (int column = 1; column < Terrain::kColumns; ++column) {
    Pictures::FlatPainter::Corner nextFront = corner(column, row), nextBack = corner(column, row + 1);
    painter.Triangle(front, back, nextBack), painter.Triangle(front, nextBack, nextFront);
    // The right edge becomes the next left one, so neighbours share their corners exactly.
    front = nextFront, back = nextBack;
  }
}

void Landscape::PaintTree(Pictures::FlatPainter& painter, const Tree& tree) const {
  const Vector2 foot = SeenAt(tree.at, nature_->Ground().HeightAt(tree.at));
  // A cut tree tips to the right, faster and faster, to 1.6 radians when falls is 1, and from 0.4
  // on it shrinks, down to 0.4 of its size. A standing one sways, shifted by its x so that they
  // don't all move as one.
  const float lean = tree.isCut ? tree.falls * tree.falls * 1.6f : 0.03f * std::sin(time_ * 1.6f + tree.at.x), size = tree.size * std::min(1.0f, 1.4f - tree.falls);
  painter.SetPlace([=](Vector2 p) { return foot + Vector2(p.x * std::cos(lean) + p.y * std::sin(lean), p.y * std::cos(lean) - p.x * std::sin(lean)) * size; });
  const Color wood{0.54f, 0.36f, 0.24f, 1};
  switch (tree.category) {
    case TreeCategory::Pine:
      painter.Line({0, 0}, {0, 0.8f}, 0.12f, 0.08f, wood);
      for (float y : {0.55f, 0.85f}) painter.Disc({y > 0.6f ? 0.05f : -0.08f, y + 0.15f}, {0.34f, 0.2f}, {0.2f, 0.52f, 0.36f, 1}, 0, 14);
      break;
    case TreeCategory::Birch:
      painter.Line({0, 0}, {0, 0.7f}, 0.09f, 0.07f, {0.95f, 0.94f, 0.92f, 1});
      painter.Disc({0, 0.95f}, {0.3f, 0.42f}, {0.7f, 0.85f, 0.35f, 1}, 0, 18);
      break;
    case TreeCategory::Spruce:
      painter.Line({0, 0}, {0, 0.3f}, 0.12f, 0.12f, wood);
      // Three tiers from the bottom up, reaching 0.4, 0.31 and 0.22 to each side; each overlaps
      // the one below.
      for (float y : {0.2f, 0.5f, 0.8f}) {
        float wide = 0.46f - y * 0.3f;
        painter.Triangle({-wide, y}, {0, y + 0.55f}, {0, y}, {0.16f, 0.44f, 0.36f, 1}), painter.Triangle({0, y}, {0, y + 0.55f}, {wide, y}, {0.12f, 0.36f, 0.32f, 1});
      }
      break;
    case TreeCategory::Alder:
      painter.Line({0, 0}, {0, 0.6f}, 0.11f, 0.08f, wood);
      for (float x : {-0.2f, 0.2f, 0.0f}) painter.Disc({x, x == 0.0f ? 1.0f : 0.75f}, {0.26f, 0.26f}, {0.36f, 0.66f, 0.45f, 1}, 0, 14);
      break;
    // Also takes any category not named above.
    default:
      painter.Line({0, 0}, {0, 0.6f}, 0.17f, 0.12f, wood);
      painter.Disc({0, 0.92f}, {0.5f, 0.42f}, {0.44f, 0.68f, 0.24f, 1}, 0, 20), painter.Disc({-0.2f, 1.05f}, {0.16f, 0.12f}, {0.56f, 0.78f, 0.34f, 1}, 0, 12);
  }
}

void Landscape::PaintAnimal(Pictures::FlatPainter& painter, const Animal& animal) const {
  struct Look { Color color, belly; float size, ears, tail, leg; };
  // Indexed by AnimalCategory, so the order has to follow that enum, and a new category needs an
  // entry here before it is painted.
  static constexpr Look looks[] = {{{0.95f, 0.42f, 0.36f, 1}, {1, 0.8f, 0.3f, 1}, 0.5f, 0, 0.3f, 0.12f}, {{0.85f, 0.76f, 0.66f, 1}, kWhite, 0.62f, 0.42f, 0.12f, 0.12f},
                                   {{0.5f, 0.34f, 0.25f, 1}, {0.78f, 0.6f, 0.44f, 1}, 1.15f, 0.13f, 0.08f, 0.2f}, {{0.95f, 0.52f, 0.2f, 1}, kWhite, 0.78f, 0.24f, 0.5f, 0.18f},
                                   {{0.79f, 0.55f, 0.35f, 1}, {0.97f, 0.87f, 0.74f, 1}, 0.95f, 0.2f, 0.12f, 0.42f}, {{0.6f, 0.42f, 0.3f, 1}, {0.8f, 0.63f, 0.5f, 1}, 0.7f, 0.1f, 0.34f, 0.09f},
                                   {{0.55f, 0.58f, 0.68f, 1}, kWhite, 0.95f, 0.22f, 0.4f, 0.28f}};
  const Look& look = looks[static_cast<size_t>(animal.category)];
  const bool moves = animal.state == Animal::State::Move || animal.state == Animal::State::Flee;
  const float height = nature_->Ground().HeightAt(animal.at), hop = moves ? std::abs(std::sin(animal.time * 9)) * 0.12f : 0;
  // Over water the animal is set 0.14 lower, so that it seems to swim.
  const Vector2 foot = SeenAt(animal.at, height) + Vector2(0, hop + (height < 0 ? -0.14f : 0));
  // The size follows grown and quivers while scare lasts. The side mirrors the figure, and breath
  // stretches it in height only.
  const float size = look.size * Clamp01(animal.grown) * 1.2f * (1 + 0.4f * animal.scare * std::sin(animal.scare * 12)), side = animal.facing, breath = 1 + 0.03f * std::sin(animal.time * 3);
  painter.SetPlace([=](Vector2 p) { return foot + Vector2(p.x * side, p.y * breath) * size; });
  const Color dark = Lerp(look.color, kInk, 0.25f);
  for (float x : {-0.26f, -0.1f, 0.14f, 0.28f}) {
    float step = moves ? 0.08f * std::sin(animal.time * 14 + x * 9) : 0;
    painter.Line({x, 0.3f}, {x + step, 0.03f - look.leg * 0.1f}, 0.1f, 0.08f, dark);
  }
  const float up = look.leg * 0.6f;
  painter.Leaf({-0.34f, 0.36f + up}, 150 + 12 * std::sin(animal.time * 5), look.tail + 0.12f, 0.2f, dark);
  painter.Disc({0, 0.36f + up}, {0.42f, 0.27f}, look.color, 0, 16), painter.Disc({0.02f, 0.27f + up}, {0.26f, 0.13f}, look.belly, 0, 12);
  const Vector2 head(0.4f, 0.62f + up * 1.3f);
  painter.Leaf(head + Vector2(-0.08f, 0.12f), 105, look.ears + 0.06f, 0.14f, look.color), painter.Leaf(head + Vector2(0.08f, 0.12f), 78, look.ears + 0.06f, 0.14f, dark);
  if (animal.category == AnimalCategory::Deer)
    for (float x : {-0.1f, 0.1f}) painter.Line(head + Vector2(x, 0.2f), head + Vector2(x * 2.4f, 0.52f), 0.05f, 0.03f, dark);
  painter.Disc(head, {0.26f, 0.23f}, look.color, 0, 16);
  // Both discs belong to the else: snout and nose, where a bird has its beak.
  if (animal.category == AnimalCategory::Bird) painter.Leaf(head + Vector2(0.2f, 0), -8, 0.24f, 0.16f, {1, 0.78f, 0.27f, 1});
  else painter.Disc(head + Vector2(0.17f, -0.06f), {0.13f, 0.09f}, look.belly, 0, 12), painter.Disc(head + Vector2(0.28f, -0.02f), {0.045f, 0.04f}, kInk, 0, 8);
  // A blink: for 0.12 out of every 3.1 of the animal's time the eyes keep only 0.15 of their
  // height.
  const float open = std::fmod(animal.time, 3.1f) < 0.12f ? 0.15f : 1;
  for (float x : {-0.04f, 0.12f}) painter.Disc(head + Vector2(x, 0.07f), {0.075f, 0.075f * open}, kWhite, 0, 10), painter.Disc(head + Vector2(x + 0.015f, 0.07f), {0.045f, 0.045f * open}, kInk, 0, 8);
}

// From the back to the front, so that hills hide what lies behind them.
void Landscape::Paint() {
  Mesh& mesh = EmptyMesh(*m_Ground);
  Pictures::FlatPainter painter(mesh);
  auto rowOf = [](Vector2 at) { return static_cast<int>(at.y / Terrain::kStep); };
  std::vector<const Tree*> trees;
  for (const Tree& tree : nature_->Trees()) trees.push_back(&tree);
  std::sort(trees.begin(), trees.end(), [](const Tree* a, const Tree* b) { return a->at.y > b->at.y; });
  size_t next = 0;
  // A strip lies between row and row + 1, so the last one starts at kRows - 2.
  for (int row = Terrain::kRows - 2; row >= 0; --row) {
    PaintRow(painter, row);
    // A tree waits until the strip in front of its own is painted, so that this strip cannot cut
    // off its foot; nearer ones can still hide it. The trees are sorted from the back, so next
    // passes over them just once.
    for (; next < trees.size() && rowOf(trees[next]->at) > row; ++next) PaintTree(painter, *trees[next]);
    for (const Animal& animal : nature_->Animals())
      if (rowOf(animal.at) == row + 1) PaintAnimal(painter, animal);
  }
  // Trees in row 0 have no strip in front of them and are left for the end.
  for (; next < trees.size(); ++next) PaintTree(painter, *trees[next]);
  Show(mesh);
}

}  // namespace Wildmere
