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

// Popup and Merge return early; whatever comes after them is handled as a jelly that has gone from
// its cell.
void Game::OnChanged(Cell cell, JellyChange change, const Jelly& jelly) {
  Color color = JellyPainter::ColorOf(jelly.CompoundType[0]);
  if (change == JellyChange::Popup || change == JellyChange::Merge) {
    // While Walk() draws, walked_ is the step the pen just took; otherwise it is zero and the
    // jelly has no direction to come from.
    view_.PopUp(cell, walked_);
    view_.wobble.Push(cell, change == JellyChange::Merge ? 8.0f : 3.5f);
    Here().objects.DeleteObjectsAt(RectOf(cell));
    particles_.Splash(MiddleOf(cell), color, change == JellyChange::Merge ? 9 : 3, 3);
    if (change == JellyChange::Merge) particles_.Stars(MiddleOf(cell), {1, 1, 0.8f, 1}, 6, 4);
    return;
  }
  eyes_.Remove(cell);
  view_.wobble.Push(cell, -5);
  world_->characters.VisitLoaded([&](JCharacterController& character) {
    if ((character.Position() - MiddleOf(cell)).Length() < 1.5f) character.JellyWasRemovedNearby();
  });
  // A jelly that was picked up isn't gone for good, so it leaves without splash or sound.
  if (change == JellyChange::PickedUp) return;
  particles_.Splash(MiddleOf(cell), color, 7, 4);
  // Many that go at once make one sound.
  if (Time::Now() - lastDelete_ > 0.04) PlaySound(kDelete);
  // Set for silent removals too: a chain with less than 0.04 s between its parts is heard only at
  // its start.
  lastDelete_ = Time::Now();
}

void Game::OnLight(Cell cell) {
  particles_.Stars(MiddleOf(cell), Color::Hsv(Random::Value(), 0.4f, 1), 5, 3);
  particles_.Ring(MiddleOf(cell), {1, 1, 1, 1}, 0.8f);
  view_.wobble.Push(cell, 5);
  for (JellyConnection side : {Up, Down, Left, Right})
    Here().objects.MagicTriggerObjectAt(cell + OffsetFromConnection(side));
  // The second % 6 lifts negative cells into 0 to 5. For x + y = -1 it is (-1 + 6) % 6 = 5, so the
  // pitch is 1.6.
  PlaySound(kMagic, 1 + static_cast<float>(((cell.x + cell.y) % 6 + 6) % 6) * 0.12f);
}

void Game::OnCrack(Cell cell, float crumbled) {
  // This may be called frame after frame, and only every tenth one is answered. At crumbled = 0.5
  // the push is 3.5 and the pitch 1.05.
  if (Time::FrameCount() % 10 != 0) return;
  view_.wobble.Push(cell, 2 + 3 * crumbled);
  particles_.Splash(MiddleOf(cell), JellyPainter::ColorOf(JellyType::Crumbling), 4, 3);
  PlaySound(kCrack, 0.8f + 0.5f * crumbled);
}

// The clouds lie far away.
void Game::MoveSky() {
  const Vector2 at = camera_.Position();
  const float zoom = ItsCamera().orthographicSize / 5;
  // The remainder stays between -12 and 12, so the sky never strays farther than that from the
  // middle of the view. At x = 40 it is 10 and the sky stands at 30; at x = 56 it is -10 and the
  // sky stands at 66.
  m_Sky->SetPosition({at.x - std::remainder(at.x * 0.25f, 24.0f), at.y * 0.8f, m_Sky->Position().z});
  m_Sky->SetLocalScale(zoom);
}

void Game::ClearOverlay() { Show(EmptyMesh(*strip_)); }

void Game::PaintFront() {
  Mesh& mesh = EmptyMesh(*front_);
  JellyPainter still(mesh, &view_.wobble);
  eyes_.Paint(still);
  particles_.Paint(mesh);
  held_.Paint(mesh);
  if (carried_) ObjectPainter(mesh).Paint(*carried_, carriedAt_ - Vector2(0, 0.5f), 1.1f);
  Show(mesh);

  Mesh& people = EmptyMesh(*people_);
  // One unit more than the view, so nobody vanishes right at its edge.
  const Rect seen = Grown(camera_.GetFrustum(), 1);
  world_->characters.VisitLoaded([&](const JCharacterController& character) {
    if (seen.Overlaps(character.Bounds()))
      characterViews_[static_cast<size_t>(character.Id())].Paint(people, character);
  });
  Show(people);

  Mesh& strip = EmptyMesh(*strip_);
  frame_.Paint(strip, camera_.GetFrustum());
  PaintTool(strip);
  m_PhotoBooth->Paint(strip);
  hand_.Paint(strip);
  foundItem_.Paint(strip, camera_.GetFrustum());
  inventory_.Paint(strip);
  // Curtain() gives the opacity; at 0 the two triangles are left out. They are added after the
  // tools and the inventory, to lie over them.
  if (const float white = Curtain(); white > 0) {
    const Rect all = camera_.GetFrustum();
    const Vector2 low{all.x, all.y}, high{all.XMax(), all.YMax()};
    const Color veil{1, 1, 1, white};
    Pictures::FlatPainter painter(strip);
    painter.Triangle(low, {low.x, high.y}, high, veil);
    painter.Triangle(low, high, {high.x, low.y}, veil);
  }
  Show(strip);
}

// TickTools() asks this every tick, so a change of mode, colour or stamp needs no notice of its
// own.
void Game::ChooseFrame() {
  if (mode_ == Mode::Draw) return frame_.Show(JellyPainter::ColorOf(type_[0]).WithAlpha(1), true);
  if (mode_ == Mode::Delete) return frame_.Show({0.96f, 0.45f, 0.5f, 1}, true);
  if (mode_ != Mode::Photo) return frame_.Hide();
  frame_.Show(m_PhotoBooth->HasStamp() ? Color(0.13f, 0.72f, 0.68f, 1) : Color(1, 0.784f, 0.27f, 1), false);
}

}  // namespace Jiggum
