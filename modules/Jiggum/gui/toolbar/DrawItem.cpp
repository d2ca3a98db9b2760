/*
 * Paints jellies cell by cell under a finger and shows a pen doing it. Press and DragTo change the
 * world and note when and where; Tick reads those times to choose between the pen over the world
 * and the pen at rest. Holding still on a jelly of another type makes the pen shake, then take
 * that type and put the jelly back. The pen's look follows from the stored times, so a new touch
 * only has to renew them.
 */
#include "modules/Jiggum/gui/toolbar/DrawItem.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr double kStays = 0.5, kPick = 0.95, kBetweenSteps = 0.05;
static constexpr float kAppears = 0.22f;

void DrawItem::Fields(FieldVisitor& f) {
  GuiItem::Fields(f);
  f("DefaultType", DefaultType), f("PenTransform", PenTransform), f("PenTipTransform", PenTipTransform);
  f("m_Bands", m_Bands), f("FrameColor", FrameColor), f("DrawScale", DrawScale);
  f("PopupCurve", PopupCurve), f("BounceCurve", BounceCurve);
}

void DrawItem::Setup() {
  ToolItem::Setup();
  SetDrawCompoundType(CompoundType(DefaultType));
  // The resting place, noted before the pen first moves.
  orgPos_ = PenTransform->LocalPosition();
}

// A mixture shows in the bands, as many of each kind.
void DrawItem::SetDrawCompoundType(CompoundType type) {
  // An empty type is no paint, and the same type again must not start the bounce or the sound.
  if (type == drawCompoundType_ || type == CompoundType()) return;
  drawCompoundType_ = type;
  // The filled parts repeat over the bands: with four bands and two parts, they show parts 0, 1, 0
  // and 1.
  for (size_t i = 0; i < m_Bands.size(); ++i)
    m_Bands[i]->SetColor(JellyHub::Get()
                             .BlueprintForType(type[static_cast<int>(i) % type.FilledCount()])
                             ->BaseColor.WithAlpha(1));
  if (IsSelected()) Hub::Play(&Hub::PaintToolChangeColor);
  // Starts the bounce that UpdateResting plays.
  lastChangeTime_ = Time::Now();
}

void DrawItem::SetSelected(bool selected) {
  GuiItem::SetSelected(selected);
  Jellies::Input().SetMode(selected ? WorldInputMode::Draw : WorldInputMode::Normal);
  if (selected) Jellies::Gui()->ToolFrame().SetPaintMaterial(FrameColor);
  Jellies::Gui()->ShowTool(selected);
}

float DrawItem::SinceDraw() const { return static_cast<float>(Time::Now() - drawTime_); }

void DrawItem::Tick() {
  ToolItem::Tick();
  isDrawing_ = SinceDraw() < kStays;
  if (isDrawing_)
    UpdateDrawing();
  else
    UpdateResting();
}

// --- Painting

void DrawItem::OnWorldTouch(const PanGesture& pan) {
  const Cell cell = CellOf(GameCamera::Instance()->ScreenToWorld(pan.PullRawPanPositions()));
  if (pan.PullPressed())
    Press(cell);
  else if (pan.PullIsPanning())
    DragTo(cell);
}

void DrawItem::Press(Cell cell) {
  // Has to be read before Paint puts the new jelly in its place.
  const Jelly there = Jellies::Here().jellies.JellyAtPosition(cell);
  drawTime_ = drawStartTime_ = Time::Now();
  drawPositionTarget_ = previousDrawPosition_ = cell;
  drawPosition_ = CornerOf(cell);
  // Picking is offered only where a jelly of another type lay.
  mayPickColor_ = there && there.CompoundType != drawCompoundType_;
  jellyTypeAtStartDraw_ = there.CompoundType;
  Paint(cell);
}

// In place of what is there.
void DrawItem::Paint(Cell cell) {
  JellyManager& jellies = Jellies::Here().jellies;
  // A cell with a character in it is left as it is.
  if (jellies.IsCharacterOccupying(cell)) return;
  jellies.RemoveJellyAtPosition(cell);
  jellies.DropJellyAtPosition(Jelly(drawCompoundType_), cell, JellyAnimationFlag::APPEAR_AS_POPUP, true);
  Hub::Play(&Hub::PaintToolPaintJelly);
  Hub::Play(&Hub::PaintToolNote);
}

void DrawItem::MovePenTo(Cell cell) {
  // Must be worked out before drawTime_ is renewed. A pen that had gone starts at the new cell
  // instead of gliding over from the old one.
  const bool isNew = SinceDraw() >= kStays;
  drawTime_ = Time::Now();
  drawPositionTarget_ = cell;
  // Leaving the first cell gives up the picking.
  mayPickColor_ = false;
  if (!isNew) return;
  drawStartTime_ = Time::Now();
  drawPosition_ = CornerOf(cell);
}

// From cell to cell along the longer way, and one new jelly at a time.
void DrawItem::DragTo(Cell cell) {
  JellyManager& jellies = Jellies::Here().jellies;
  // A new jelly renews lastDrawUpdateTime_ and so ends the loop for now. Occupied cells and cells
  // where nothing was drawn don't, so they are passed in the same call.
  while (previousDrawPosition_ != cell && Time::Now() - lastDrawUpdateTime_ > kBetweenSteps) {
    const Cell way = cell - previousDrawPosition_;
    // A tie goes up or down. A way of (3, 1) is walked as right, right, up, right.
    const Cell step =
        std::abs(way.x) > std::abs(way.y) ? Cell{way.x > 0 ? 1 : -1, 0} : Cell{0, way.y > 0 ? 1 : -1};
    previousDrawPosition_ = previousDrawPosition_ + step;
    lastDrawDirection_ = CornerOf(step);
    if (jellies.IsCharacterOccupying(previousDrawPosition_)) continue;
    MovePenTo(previousDrawPosition_);
    if (!jellies.DrawJellyAtPosition(Jelly(drawCompoundType_), previousDrawPosition_)) continue;
    lastDrawUpdateTime_ = Time::Now();
    Hub::Play(&Hub::PaintToolPaintJelly);
    Hub::Play(&Hub::PaintToolNote);
  }
  // A finger that rests keeps the pen from fading.
  if (isDrawing_) drawTime_ = Time::Now();
}

// --- The pen over the world

void DrawItem::UpdateDrawing() {
  // The pen grows in 0.22 s, stays full until 0.22 s after the last touch, is half gone at 0.33 s
  // and wholly at 0.44 s, before the drawing state ends at 0.5 s.
  const float appears = Clamp01(static_cast<float>(Time::Now() - drawStartTime_) / kAppears),
              stays = 1 - Clamp01((SinceDraw() - kAppears) / kAppears), shown = appears * stays;
  PenTransform->SetActive(shown >= 0.001f);
  drawPosition_ += (CornerOf(drawPositionTarget_) - drawPosition_) * Clamp01(Time::DeltaTime() * 15);
  const Vector2 tip = GameCamera::Instance()->PositionToGuiCamera(drawPosition_ + Vector2(0.5f, 0.5f));
  PenTransform->SetPosition({tip.x, tip.y, -5});
  PenTransform->SetLocalEulerAngles({});
  PenTransform->SetLocalScale(DrawScale * PopupCurve(shown));
  // The sparkles run only while the pen is all but fully shown, and one effect is moved along
  // rather than fired anew.
  if (shown < 0.99f)
    StopSparkling();
  else if (magicEffect_)
    magicEffect_->SetPosition(Vector3(MiddleOf(drawPositionTarget_), -3));
  else
    magicEffect_ = JelliesParticleHub::Fire("PenMagic", MiddleOf(drawPositionTarget_), -3);
  // The time since drawing is this small only if a touch has renewed it in this very frame, so a
  // lifted finger stops the picking.
  if (mayPickColor_ && SinceDraw() < 0.001f) PickColor();
}

// It gives the jelly back that it has painted over.
void DrawItem::PickColor() {
  const double held = Time::Now() - drawStartTime_;
  if (held <= kPick) {
    // The shaking starts after 0.15 s and is strongest at 0.95 s, just when the color is picked.
    // At 0.55 s it reaches half of the 15 degrees.
    const float shakes = Clamp01(static_cast<float>(held - 0.15) / 0.8f);
    return PenTransform->SetLocalEulerAngles(
        {0, 0, 15 * shakes * static_cast<float>(std::sin(50 * Time::Now()))});
  }
  mayPickColor_ = false;
  // Comes before Paint, which uses the current type.
  SetDrawCompoundType(jellyTypeAtStartDraw_);
  Paint(drawPositionTarget_);
  JelliesParticleHub::Fire("ColorPickEffect", MiddleOf(drawPositionTarget_));
}

void DrawItem::StopSparkling() {
  if (magicEffect_) magicEffect_->Stop();
  // Cleared so that the next drawing fires a new effect.
  magicEffect_ = nullptr;
}

// --- In its place

void DrawItem::UpdateResting() {
  // The pen grows back in its place from 0.5 s to 0.72 s after the last touch. The bounce time
  // stops at the curve's end, so it holds the last value there.
  const float now = static_cast<float>(Time::Now()), back = Clamp01((SinceDraw() - 0.5f) / kAppears),
              bounce = BounceCurve(
                  std::min(static_cast<float>(Time::Now() - lastChangeTime_), BounceCurve.Duration()));
  PenTransform->SetActive(true);
  PenTransform->SetLocalPosition(orgPos_ + Vector3(0, bounce, 0));
  const float smooth = Clamp01(Time::DeltaTime() * 5);
  // Eased, so that the swaying dies down gently when the tool is put away.
  restingTurn_ = Lerp(restingTurn_, IsSelected() ? 45 * std::sin(5 * now) : 0, smooth);
  restingScale_ = Lerp(restingScale_, IsSelected() ? 1 + 0.05f * std::cos(5 * now) : 1, smooth);
  // A turned pen is narrower. Really turned, its end would go through the plate behind it.
  const float size = restingScale_ * PopupCurve(back);
  // Removes any tilt left over from the shaking.
  PenTransform->SetLocalEulerAngles({});
  // At a turn of 45 degrees the pen is drawn at about 0.71 of its width.
  PenTransform->SetLocalScale({size * std::cos(restingTurn_ * kDegToRad), size, size});
  StopSparkling();
}

}  // namespace Jiggum
