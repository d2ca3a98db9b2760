// What is seen of the jelly world.
#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Jiggum/Game.h"

using namespace engine;

namespace Jiggum {

static constexpr double kPopup = 0.22;

void Game::OnChanged(Cell cell, JellyChange change, const Jelly& jelly) {
  Color color = JellyPainter::ColorOf(jelly.CompoundType[0]);
  if (change == JellyChange::Popup || change == JellyChange::Merge) {
    popups_[cell] = Time::Now();
    wobble_.Push(cell, change == JellyChange::Merge ? 8.0f : 3.5f);
    Here().objects.DeleteObjectsAt(RectOf(cell));
    Splash(MiddleOf(cell), color, change == JellyChange::Merge ? 9 : 3, 3);
    return;
  }
  eyes_.Remove(cell);
  wobble_.Push(cell, -5);
  world_->characters.VisitLoaded([&](JCharacterController& character) {
    if ((character.Position() - MiddleOf(cell)).Length() < 1.5f) character.JellyWasRemovedNearby();
  });
  if (change == JellyChange::PickedUp) return;
  Splash(MiddleOf(cell), color, 7, 4);
  // Many that go at once make one sound.
  if (Time::Now() - lastDelete_ > 0.04) PlaySound(kDelete);
  lastDelete_ = Time::Now();
}

void Game::OnLight(Cell cell) {
  Splash(MiddleOf(cell), Color::Hsv(Random::Value(), 0.35f, 1), 6, 3);
  wobble_.Push(cell, 5);
  for (JellyConnection side : {Up, Down, Left, Right}) Here().objects.MagicTriggerObjectAt(cell + OffsetFromConnection(side));
  PlaySound(kMagic, 1 + static_cast<float>(((cell.x + cell.y) % 6 + 6) % 6) * 0.12f);
}

void Game::OnCrack(Cell cell, float crumbled) {
  if (Time::FrameCount() % 10 != 0) return;
  wobble_.Push(cell, 2 + 3 * crumbled);
  Splash(MiddleOf(cell), JellyPainter::ColorOf(JellyType::Crumbling), 4, 3);
  PlaySound(kCrack, 0.8f + 0.5f * crumbled);
}

void Game::Splash(Vector2 at, const Color& color, int count, float speed) {
  for (int i = 0; i < count; ++i) {
    Vector2 way = Random::InsideCircle();
    droplets_.push_back({at + way * 0.4f, way * speed + Vector2(0, speed * 0.5f), color.WithAlpha(1), 0, Random::Range(0.35f, 0.7f), Random::Range(0.05f, 0.13f)});
  }
}

// The clouds lie far away.
void Game::MoveSky() {
  const Vector2 at = camera_.Position();
  const float zoom = ItsCamera().orthographicSize / 5;
  m_Sky->SetPosition({at.x - std::remainder(at.x * 0.25f, 24.0f), at.y * 0.8f, m_Sky->Position().z});
  m_Sky->SetLocalScale(zoom);
}

Ref<MeshRenderer> Game::NewMesh(const std::string& name, float z) {
  Ref<SceneObject> object = Instantiate(m_JellyTemplate, &Owner());
  object->SetName(name);
  object->SetPosition({0, 0, z});
  Ref<MeshRenderer> renderer = object->Get<MeshRenderer>();
  return renderer;
}

void Game::ForgetPictures() {
  for (const auto& [at, mesh] : meshes_) Destroy(&mesh->Owner());
  meshes_.clear(), popups_.clear(), droplets_.clear();
  wobble_ = {}, eyes_ = {};
}

// Blocks that have left the view lose their mesh.
void Game::PaintBlocks() {
  const Rect view = camera_.GetFrustum();
  const Cell low = SectionManager::BlockOf(CellOf({view.x, view.y})), high = SectionManager::BlockOf(CellOf({view.XMax(), view.YMax()}));
  std::erase_if(meshes_, [&](const auto& mesh) {
    bool seen = mesh.first.x >= low.x && mesh.first.x <= high.x && mesh.first.y >= low.y && mesh.first.y <= high.y;
    if (!seen) Destroy(&mesh.second->Owner());
    return !seen;
  });
  for (int x = low.x; x <= high.x; ++x)
    for (int y = low.y; y <= high.y; ++y) {
      const Cell block{x, y};
      Ref<MeshRenderer>& mesh = meshes_[block];
      const bool isNew = !mesh, isDirty = Here().sections.TakeMeshDirty(block);
      if (isNew) mesh = NewMesh("Block " + std::to_string(x) + " " + std::to_string(y), 0);
      if (isNew || isDirty || Moves(block)) PaintBlock(block);
    }
  std::erase_if(popups_, [&](const auto& popup) {
    if (Time::Now() - popup.second <= kPopup) return false;
    Here().sections.MarkMeshDirty(popup.first);
    return true;
  });
}

bool Game::Moves(Cell block) const {
  static constexpr int kSize = SectionManager::kBlock;
  const Cell low{block.x * kSize, block.y * kSize};
  auto near = [&](Cell cell) { return cell.x >= low.x && cell.y >= low.y && cell.x <= low.x + kSize && cell.y <= low.y + kSize; };
  return std::any_of(wobble_.Moved().begin(), wobble_.Moved().end(), [&](const auto& corner) { return near(corner.first); }) ||
         std::any_of(popups_.begin(), popups_.end(), [&](const auto& popup) { return near(popup.first); });
}

// While something moves in it, it is painted in each frame, and once more when all is still.
void Game::PaintBlock(Cell block) {
  static constexpr int kSize = SectionManager::kBlock;
  const Cell low{block.x * kSize, block.y * kSize};
  if (Moves(block)) Here().sections.MarkMeshDirty(low);
  Mesh& mesh = EmptyMesh(*meshes_[block]);
  JellyPainter painter(mesh, &wobble_);
  for (int i = 0; i < kSize * kSize; ++i) {
    const Cell cell = low + Cell{i % kSize, i / kSize};
    const Jelly jelly = Here().jellies.JellyAt(cell);
    if (!jelly) continue;
    const auto popup = popups_.find(cell);
    const float grown = popup == popups_.end() ? 1 : Clamp01(static_cast<float>((Time::Now() - popup->second) / kPopup));
    // Ground is darker the deeper it lies.
    const float shade = jelly.CompoundType == CompoundType(JellyType::Grass) ? Clamp(1 + 0.03f * static_cast<float>(cell.y + 1), 0.72f, 1.0f) : 1;
    painter.Paint(CornerOf(cell), jelly, 0.6f + 0.4f * grown, shade);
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
  if (held_) PaintHeld(mesh);
  if (carried_) ObjectPainter(mesh).Paint(*carried_, carriedAt_ - Vector2(0, 0.5f), 1.1f);
  Show(mesh);

  Mesh& people = EmptyMesh(*people_);
  const Rect seen = Grown(camera_.GetFrustum(), 1);
  world_->characters.VisitLoaded([&](const JCharacterController& character) {
    if (seen.Overlaps(character.Bounds())) characterViews_[static_cast<size_t>(character.Id())].Paint(people, character);
  });
  Show(people);

  Mesh& strip = EmptyMesh(*strip_);
  PaintToolFrame(strip);
  PaintPhotoFrame(strip);
  PaintHand(strip);
  PaintFound(strip);
  inventory_.Paint(strip);
  if (const float white = Curtain(); white > 0) {
    const Rect all = camera_.GetFrustum();
    const Vector2 low{all.x, all.y}, high{all.XMax(), all.YMax()};
    const Color veil{1, 1, 1, white};
    Pictures::FlatPainter painter(strip);
    painter.Triangle(low, {low.x, high.y}, high, veil), painter.Triangle(low, high, {high.x, low.y}, veil);
  }
  Show(strip);
}

// Seen in caves; holes near the surface let the sky through.
void Game::PaintSoil(Mesh& mesh) const {
  static constexpr float kClear = -1, kDark = -4;
  static constexpr Color kSoil{0.2f, 0.34f, 0.24f, 1};
  const Rect view = Grown(camera_.GetFrustum(), 1);
  if (view.y > kClear) return;
  Pictures::FlatPainter painter(mesh);
  auto band = [&](float low, float high, const Color& below, const Color& above) {
    painter.Triangle({{view.x, low}, below}, {{view.x, high}, above}, {{view.XMax(), high}, above});
    painter.Triangle({{view.x, low}, below}, {{view.XMax(), high}, above}, {{view.XMax(), low}, below});
  };
  band(kDark, kClear, kSoil, kSoil.WithAlpha(0));
  if (view.y < kDark) band(view.y, kDark, kSoil, kSoil);
}

// Around the screen while a tool is out, in its colour, with stripes that wander.
void Game::PaintToolFrame(Mesh& mesh) const {
  if (mode_ != Mode::Draw && mode_ != Mode::Delete) return;
  Pictures::FlatPainter painter(mesh);
  const Rect view = camera_.GetFrustum();
  const float width = view.height * 0.011f, stripe = width * 5, shift = std::fmod(static_cast<float>(Time::Now()) * 0.8f, 1) * stripe;
  const Color color = mode_ == Mode::Draw ? JellyPainter::ColorOf(type_[0]).WithAlpha(1) : Color(0.96f, 0.45f, 0.5f, 1), light = Lerp(color, {1, 1, 1, 1}, 0.5f);
  const Vector2 corners[] = {{view.x, view.y}, {view.x, view.YMax()}, {view.XMax(), view.YMax()}, {view.XMax(), view.y}, {view.x, view.y}};
  for (int side = 0; side < 4; ++side) {
    const Vector2 from = corners[side], way = (corners[side + 1] - from).Normalized(), inward{way.y * width, -way.x * width};
    const float end = (corners[side + 1] - from).Length();
    auto band = [&](float a, float b, const Color& tone) {
      a = std::clamp(a, 0.0f, end), b = std::clamp(b, 0.0f, end);
      painter.Triangle(from + way * a, from + way * b, from + way * b + inward, tone), painter.Triangle(from + way * a, from + way * b + inward, from + way * a + inward, tone);
    };
    band(0, end, color);
    for (float at = shift - stripe; at < end; at += stripe) band(at, at + stripe / 2, light);
  }
}

// Stretched along its way.
void Game::PaintHeld(Mesh& mesh) {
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

}  // namespace Jiggum
