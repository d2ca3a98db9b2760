#include "modules/Jiggum/Game.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Jiggum {

enum Sound : size_t { kPlace, kGrab, kWakeUp, kDelete, kMerge, kConnect, kPaint, kTool, kMagic };

static constexpr float kTapPixels = 25.0f / 720, kDoubleTapPixels = 40.0f / 720;  // shares of the screen's height
static constexpr double kLongPress = 1, kDoubleTap = 0.52, kDrawDelay = 0.05, kPickTime = 0.95, kPopup = 0.22, kSaveInterval = 5;
static constexpr float kWorldWidth = 2048, kWorldHeight = 256;

void Choice::Fields(FieldVisitor& f) { f("type", type), f("mark", mark); }

Game::~Game() = default;

void Game::Fields(FieldVisitor& f) {
  PaintedToy::Fields(f);
  f("m_JellyTemplate", m_JellyTemplate), f("m_Sky", m_Sky), f("m_PenMark", m_PenMark), f("m_EraserMark", m_EraserMark), f("m_Choices", m_Choices);
  f.Operation("ChooseJelly", this, &Game::ChooseJelly);
  f.Operation("TogglePen", this, &Game::TogglePen);
  f.Operation("ToggleEraser", this, &Game::ToggleEraser);
}

void Game::OnStart() {
  sections_ = std::make_unique<SectionManager>(Application::Where().data + "/Jiggum/worlds/1/r_1/sections");
  jellies_ = std::make_unique<JellyManager>(*sections_);
  magic_ = std::make_unique<MagicManager>(*jellies_);
  jellies_->OnChanged = {this, &Game::OnChanged};
  magic_->OnLight = {this, &Game::OnLight};
  front_ = NewMesh("Front", -1);
  if (!sections_->HasSaved()) Welcome();
  ChooseType(m_Choices.empty() ? CompoundType(JellyType::Red) : CompoundType(m_Choices[0].type));
  SetMode(Mode::Draw);
}

// Some friends to begin with.
void Game::Welcome() {
  static constexpr struct { const char* row; int y; } picture[] = {{"  rr     yy     bb", 3}, {"  rr    yyyy    bb", 2}, {" rrrr   yyyy  p bb p", 1}, {" r  r    yy   pppppp", 0}};
  static constexpr int kLeft = -10;
  for (const auto& line : picture)
    for (int x = 0; line.row[x]; ++x) {
      JellyType type = line.row[x] == 'r' ? JellyType::Red : line.row[x] == 'y' ? JellyType::Yellow : line.row[x] == 'b' ? JellyType::Water : JellyType::Bouncy;
      if (line.row[x] != ' ') jellies_->DrawJelly(Jelly(CompoundType(type)), {kLeft + x, line.y});
    }
  eyes_.Wake({-7, 2}), eyes_.Wake({0, 1}), eyes_.Wake({7, 2});
}

void Game::Save() {
  if (!sections_) return;
  lastSave_ = Time::Now();
  try {
    sections_->Save();
  } catch (const std::exception& problem) {
    Log::Error(std::string("[Jiggum] The world can't be saved now: ") + problem.what());
  }
}

void Game::OnFrame() {
  PaintedToy::OnFrame();
  MoveView();
  MoveHeld();
  magic_->Tick(Time::Now());
  wobble_.Tick(Time::DeltaTime());
  JellyEyes::Sight sight{View(), WorldAt(last_), hold_ != Hold::kNothing};
  const float toolbar = sight.view.height / 6;
  sight.view.y += toolbar, sight.view.height -= toolbar;
  eyes_.Tick(Time::DeltaTime(), sight, *jellies_);
  PaintSections();
  PaintFront();
  if (Time::Now() - lastSave_ > kSaveInterval && hold_ == Hold::kNothing) Save();
}

// --- Tools

void Game::SetMode(Mode mode) {
  mode_ = mode;
  if (m_PenMark) m_PenMark->SetActive(mode == Mode::Draw);
  if (m_EraserMark) m_EraserMark->SetActive(mode == Mode::Delete);
  PlaySound(kTool);
}

void Game::ChooseType(CompoundType type) {
  type_ = type;
  for (const Choice& choice : m_Choices)
    if (choice.mark) choice.mark->SetActive(CompoundType(choice.type) == type);
}

void Game::ChooseJelly(const std::string& type) {
  for (const EnumName& name : EnumNames(JellyType::None))
    if (name.name == type) ChooseType(CompoundType(static_cast<JellyType>(name.value)));
  if (mode_ == Mode::Delete) SetMode(Mode::Draw);
  else PlaySound(kTool);
}

// --- Fingers

Cell Game::CellAt(Vector2 screen) const {
  Vector2 point = WorldAt(screen);
  return {static_cast<int>(std::floor(point.x)), static_cast<int>(std::floor(point.y))};
}

void Game::OnFingerDown(const Finger& finger) {
  start_ = last_ = finger.screen;
  startTime_ = Time::Now();
  hasMoved_ = false;
  caughtView_ = (glide_).Length() > 1;
  glide_ = {};
  pressed_ = CellAt(finger.screen);
  if (mode_ == Mode::Normal) {
    hold_ = jellies_->JellyAt(pressed_) ? Hold::kJelly : Hold::kView;
  } else {
    hold_ = Hold::kTool;
    Press(pressed_);
  }
}

void Game::OnFingerHeld(const Finger& finger) {
  const float tap = kTapPixels * static_cast<float>(Screen::Height());
  hasMoved_ |= (finger.screen - start_).Length() > tap;
  if (hold_ == Hold::kTool) {
    Walk(CellAt(finger.screen));
    PickColor();
  } else if (hold_ == Hold::kView && hasMoved_) {
    Vector2 way = WorldAt(last_) - finger.at;
    ItsCamera().Owner().Translate({way.x, way.y, 0}, true);
    if (Time::DeltaTime() > 0) glide_ = way / Time::DeltaTime();
  } else if (hold_ == Hold::kJelly) {
    if (!held_ && (hasMoved_ || Time::Now() - startTime_ > kLongPress)) Lift();
    heldTarget_ = finger.at - Vector2(0.5f, 0.5f);
  }
  last_ = finger.screen;
}

void Game::OnFingerUp(const Finger& finger, bool cancelled) {
  last_ = finger.screen;
  Hold held = std::exchange(hold_, Hold::kNothing);
  if (held_) return DropHeld();
  if (held == Hold::kTool || hasMoved_ || cancelled) return;
  if (!caughtView_ && Time::Now() - startTime_ < kLongPress) Tap(CellAt(start_));
}

// The first tap wakes a jelly, a second one takes it away. On free ground a tap puts one.
void Game::Tap(Cell cell) {
  bool again = Time::Now() - lastTapTime_ < kDoubleTap && (start_ - lastTap_).Length() < kDoubleTapPixels * static_cast<float>(Screen::Height());
  Jelly jelly = jellies_->JellyAt(cell);
  if (!jelly) {
    jellies_->DropJelly(Jelly(type_), cell);
    return PlaySound(kPlace);
  }
  lastTapTime_ = Time::Now(), lastTap_ = start_;
  if (again) {
    jellies_->RemoveJelly(cell);
    return;
  }
  PlaySound(kWakeUp);
  eyes_.Wake(cell);
  wobble_.Push(cell, 6);
  ChooseType(jelly.CompoundType);
  if (jelly.IsMagic()) magic_->StartMagic(cell);
}

// --- A jelly in the hand

void Game::Lift() {
  held_ = Jelly(jellies_->JellyAt(pressed_).CompoundType);
  if (!held_) return;
  jellies_->RemoveJelly(pressed_, JellyChange::PickedUp);
  heldAt_ = {static_cast<float>(pressed_.x), static_cast<float>(pressed_.y)};
  heldForce_ = {};
  ChooseType(held_.CompoundType);
  PlaySound(kGrab);
}

void Game::DropHeld() {
  Cell cell = CellAt(last_);
  JellyManager::DropResult result = jellies_->DropJelly(std::exchange(held_, Jelly()), cell);
  if (result.didMerge) ChooseType(jellies_->JellyAt(cell).CompoundType);
  wobble_.Push(cell, 7);
  PlaySound(result.didMerge ? kMerge : result.didConnect ? kConnect : kPlace);
}

void Game::MoveHeld() {
  if (!held_) return;
  Vector2 before = heldAt_;
  heldAt_ += (heldTarget_ - heldAt_) * Clamp01(Time::DeltaTime() * 14);
  heldForce_ = (before - heldAt_ + heldForce_) * 0.65f;
}

// --- Pen and eraser

void Game::Press(Cell cell) {
  Jelly there = jellies_->JellyAt(cell);
  mayPick_ = mode_ == Mode::Draw && there && there.CompoundType != type_;
  underPen_ = there.CompoundType;
  lastStep_ = Time::Now();
  if (mode_ == Mode::Delete) {
    jellies_->RemoveJelly(cell);
  } else if (jellies_->DrawJelly(Jelly(type_), cell)) {
    PlaySound(kPaint, 1 + static_cast<float>(((cell.x + cell.y * 2) % 5 + 5) % 5) * 0.12f);
  }
}

// From cell to cell along the longer way, one new jelly at a time.
void Game::Walk(Cell to) {
  if (to == pressed_ || Time::Now() - lastStep_ < kDrawDelay) return;
  while (pressed_ != to) {
    Cell way = to - pressed_;
    pressed_ = pressed_ + (std::abs(way.x) > std::abs(way.y) ? Cell{way.x > 0 ? 1 : -1, 0} : Cell{0, way.y > 0 ? 1 : -1});
    Jelly there = jellies_->JellyAt(pressed_);
    if (mode_ == Mode::Delete ? !there : there.CompoundType == type_) continue;
    Press(pressed_);
    break;
  }
  mayPick_ = false;
}

// A pen that rests on another jelly takes its colour, and gives the jelly back.
void Game::PickColor() {
  if (!mayPick_ || Time::Now() - startTime_ < kPickTime) return;
  mayPick_ = false;
  ChooseType(underPen_);
  jellies_->DrawJelly(Jelly(type_), pressed_);
  Splash(pressed_, JellyPainter::ColorOf(type_[0]), 8, 4);
  PlaySound(kMerge);
}

// --- What is seen

void Game::OnChanged(Cell cell, JellyChange change, const Jelly& jelly) {
  Color color = JellyPainter::ColorOf(jelly.CompoundType[0]);
  if (change == JellyChange::Popup || change == JellyChange::Merge) {
    popups_[cell] = Time::Now();
    wobble_.Push(cell, change == JellyChange::Merge ? 8.0f : 3.5f);
    Splash(cell, color, change == JellyChange::Merge ? 9 : 3, 3);
    return;
  }
  eyes_.Remove(cell);
  wobble_.Push(cell, -5);
  if (change == JellyChange::PickedUp) return;
  Splash(cell, color, 7, 4);
  PlaySound(kDelete);
}

void Game::OnLight(Cell cell) {
  Splash(cell, Color::Hsv(Random::Value(), 0.35f, 1), 6, 3);
  wobble_.Push(cell, 5);
  PlaySound(kMagic, 1 + static_cast<float>(((cell.x + cell.y) % 6 + 6) % 6) * 0.12f);
}

void Game::Splash(Cell cell, const Color& color, int count, float speed) {
  Vector2 middle(static_cast<float>(cell.x) + 0.5f, static_cast<float>(cell.y) + 0.5f);
  for (int i = 0; i < count; ++i) {
    Vector2 way = Random::InsideCircle();
    droplets_.push_back({middle + way * 0.4f, way * speed + Vector2(0, speed * 0.5f), color.WithAlpha(1), 0, Random::Range(0.35f, 0.7f), Random::Range(0.05f, 0.13f)});
  }
}

void Game::MoveView() {
  if (hold_ != Hold::kView) {
    ItsCamera().Owner().Translate({glide_.x * Time::DeltaTime(), glide_.y * Time::DeltaTime(), 0}, true);
    glide_ = glide_ * std::exp(-7 * Time::DeltaTime());
  }
  Vector3 at = ItsCamera().Owner().Position();
  at.x = std::clamp(at.x, -kWorldWidth / 2, kWorldWidth / 2), at.y = std::clamp(at.y, -16.0f, kWorldHeight);
  ItsCamera().Owner().SetPosition(at);
  // The clouds lie far away.
  if (m_Sky) m_Sky->SetPosition({at.x - std::remainder(at.x * 0.25f, 24.0f), at.y * 0.8f, m_Sky->Position().z});
}

Rect Game::View() const {
  Vector2 low = WorldAt({0, 0}), high = WorldAt({static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Ref<MeshRenderer> Game::NewMesh(const std::string& name, float z) {
  Ref<SceneObject> object = Instantiate(m_JellyTemplate, &Owner());
  object->SetName(name);
  object->SetPosition({0, 0, z});
  Ref<MeshRenderer> renderer = object->Get<MeshRenderer>();
  return renderer;
}

// Sections that have left the view lose their mesh.
void Game::PaintSections() {
  const Rect view = View();
  Cell low = SectionManager::ColumnRow({static_cast<int>(std::floor(view.x)), static_cast<int>(std::floor(view.y))});
  Cell high = SectionManager::ColumnRow({static_cast<int>(std::floor(view.XMax())), static_cast<int>(std::floor(view.YMax()))});
  std::erase_if(meshes_, [&](const auto& mesh) {
    bool seen = mesh.first.x >= low.x && mesh.first.x <= high.x && mesh.first.y >= low.y && mesh.first.y <= high.y;
    if (!seen) Destroy(&mesh.second->Owner());
    return !seen;
  });
  for (int column = low.x; column <= high.x; ++column)
    for (int row = low.y; row <= high.y; ++row) {
      Section& section = sections_->SectionAt({column, row});
      Ref<MeshRenderer>& mesh = meshes_[{column, row}];
      bool isNew = !mesh;
      if (isNew) mesh = NewMesh("Section " + std::to_string(column) + " " + std::to_string(row), 0);
      if (isNew || section.meshDirty || Moves({column, row})) PaintSection({column, row}, section);
    }
  std::erase_if(popups_, [&](const auto& popup) {
    if (Time::Now() - popup.second <= kPopup) return false;
    sections_->MarkMeshDirty(popup.first);
    return true;
  });
}

// While something moves in it, it is painted in each frame, and once more when all is still.
bool Game::Moves(Cell columnRow) const {
  auto near = [&](Cell cell) {
    Cell low{columnRow.x * Section::kSize - 1, columnRow.y * Section::kSize - 1};
    return cell.x >= low.x && cell.y >= low.y && cell.x <= low.x + Section::kSize + 2 && cell.y <= low.y + Section::kSize + 2;
  };
  return std::any_of(wobble_.Moved().begin(), wobble_.Moved().end(), [&](const auto& corner) { return near(corner.first); }) ||
         std::any_of(popups_.begin(), popups_.end(), [&](const auto& popup) { return near(popup.first); });
}

void Game::PaintSection(Cell columnRow, Section& section) {
  section.meshDirty = Moves(columnRow);
  Mesh& mesh = EmptyMesh(*meshes_[columnRow]);
  JellyPainter painter(mesh, &wobble_);
  for (int i = 0; i < Section::kSize * Section::kSize; ++i) {
    Jelly jelly = Jelly::FromInt64(section.cells[static_cast<size_t>(i)]);
    if (!jelly) continue;
    Cell cell{columnRow.x * Section::kSize + i % Section::kSize, columnRow.y * Section::kSize + i / Section::kSize};
    auto popup = popups_.find(cell);
    float grown = popup == popups_.end() ? 1 : Clamp01(static_cast<float>((Time::Now() - popup->second) / kPopup));
    float shade = jelly.Connections == EveryConnection && cell.y < 0 ? std::max(0.72f, 1 + 0.025f * static_cast<float>(cell.y)) : 1;
    painter.Paint({static_cast<float>(cell.x), static_cast<float>(cell.y)}, jelly, 0.6f + 0.4f * grown, shade);
  }
  Show(mesh);
}

void Game::PaintFront() {
  Mesh& mesh = EmptyMesh(*front_);
  JellyPainter still(mesh, &wobble_);
  eyes_.Paint(still);
  for (Droplet& drop : droplets_) {
    drop.age += Time::DeltaTime();
    drop.speed.y -= 9 * Time::DeltaTime();
    drop.at += drop.speed * Time::DeltaTime();
    float size = drop.size * Clamp01(2 * (1 - drop.age / drop.life));
    still.Disc(drop.at, {size, size}, drop.color, 8);
  }
  std::erase_if(droplets_, [](const Droplet& drop) { return drop.age > drop.life; });
  if (held_) {
    // Stretched along its way.
    JellyPainter painter(mesh);
    float along = std::clamp(std::abs(heldForce_.x) - std::abs(heldForce_.y), -0.15f, 0.15f);
    uint32_t first = static_cast<uint32_t>(mesh.positions.size());
    painter.Paint(heldAt_, held_, 1.12f);
    JellyEyes::PaintEye(painter, {0.5f, 0.52f}, Vector2(-heldForce_.x, -heldForce_.y) * 3, 1);
    Vector2 middle = heldAt_ + Vector2(0.5f, 0.5f);
    for (size_t i = first; i < mesh.positions.size(); ++i) {
      mesh.positions[i].x = middle.x + (mesh.positions[i].x - middle.x) * (1 + along);
      mesh.positions[i].y = middle.y + (mesh.positions[i].y - middle.y) * (1 - along);
    }
  }
  Show(mesh);
}

}  // namespace Jiggum
