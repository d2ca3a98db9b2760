#include "modules/Creakhall/basement/CaveSprites.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/BasementAudioHub.h"
#include "modules/Creakhall/basement/Shapes.h"
#include "modules/Creakhall/saves/Achievements.h"
#include "toolkit/pictures/PaintedToy.h"

using namespace engine;

namespace Creakhall {

using namespace Shapes;
using State = TouchSpriteCave::CaveSpriteState;

static constexpr Color kColors[] = {{1, 0.78f, 0.27f, 1},
                                    {0.36f, 0.81f, 0.75f, 1},
                                    {1, 0.49f, 0.42f, 1},
                                    {0.61f, 0.77f, 0.24f, 1},
                                    {1, 0.62f, 0.82f, 1}};
static const Color& ColorOf(int variation) { return kColors[variation % 5]; }

// --- Singers

TouchSpriteCave::TouchSpriteCave(Vector2 hole, int variation) : currentBodyVariationIndex(variation) {
  at = hole;
  Renew();
}

void TouchSpriteCave::Renew() {
  _spriteState = State::None;
  out_ = 0;
  _appearTotalTime = Random::Range(0.35f, 0.8f);
  _disappearTotalTime = Random::Range(0.25f, 0.5f);
  ++currentBodyVariationIndex;
}

void TouchSpriteCave::Appear() {
  if (_spriteState == State::None) _spriteState = State::Appearing;
}

void TouchSpriteCave::Disappear() {
  if (_spriteState == State::Idling) _spriteState = State::Disappearing;
}

void TouchSpriteCave::TouchEnd() {
  TouchSprite::TouchEnd();
  if (heldFor_ < 0.2f) Disappear();
  heldFor_ = 0;
}

void TouchSpriteCave::FrameUpdate(const SpriteMusic&, float seconds) {
  time_ += seconds;
  if (_spriteState == State::Appearing && (out_ += seconds / _appearTotalTime) > 1) {
    out_ = 1;
    _spriteState = State::Idling;
  }
  if (_spriteState == State::Disappearing && (out_ -= seconds / _disappearTotalTime) < 0) Renew();
  if (!touchRef) return;
  static constexpr int kNotes[] = {0, 7, 4, 12, 2, 9};
  heldFor_ += seconds;
  voice_ = AudioManager::PlayLoop(Sound(&BasementAudioHub::caveSpriteVoice), voice_, &*touchRef, 1,
                                  NoteSequence::GetPitchFromNote(kNotes[currentBodyVariationIndex % 6]));
}

void TouchSpriteCave::Paint(Pictures::FlatPainter& painter, const SpriteMusic& music) const {
  const Vector2 hole = at;
  const bool sings = touchRef || _spriteState == State::Idling;
  painter.SetPlace({});
  painter.Disc(hole + Vector2(0, 0.05f), {1.0f, 0.86f}, {1, 1, 1, 0.1f}, 0, 30);
  painter.Disc(hole, {0.86f, 0.72f}, {0.07f, 0.05f, 0.16f, 1}, 0, 28);
  // With a swing beyond its full size, as it jumps out.
  const float grown = out_ * (1 + 0.5f * std::sin(kPi * out_)), bob = 0.16f * music.headbob * music.beat,
              size = std::max(0.001f, grown * (1 + music.inflate * music.beat));
  const float turn = 0.5f * (1 - out_) + 0.12f * std::sin(kPi * music.beat);
  const bool blinks = std::fmod(time_ + 10 + hole.x, 3.1f) < 0.12f;
  if (out_ <= 0.05f) {  // in the dark there are eyes
    const float open = touchRef ? 1.4f : blinks ? 0.1f : 1;
    for (float side : {-0.22f, 0.22f})
      Eye(painter, hole + Vector2(side, 0), 0.17f, {std::sin(time_ * 0.7f), 0}, open);
    return;
  }
  painter.SetPlace([=](Vector2 p) {
    return hole +
           Vector2(p.x * std::cos(turn) - p.y * std::sin(turn), p.x * std::sin(turn) + p.y * std::cos(turn)) *
               size +
           Vector2(0, bob);
  });
  const Color& color = ColorOf(currentBodyVariationIndex);
  for (float way : {-30.0f, 30.0f}) painter.Leaf({way * 0.008f, 0.5f}, 90 - way, 0.5f, 0.22f, color);
  Box(painter, {0, -0.02f}, {0.6f, 0.66f}, 2.4f, color);
  for (float side : {-0.23f, 0.23f}) Eye(painter, {side, 0.2f}, 0.2f, {0, 0.2f}, blinks ? 0.1f : 1);
  painter.Disc({0, -0.27f}, {0.17f, sings ? 0.12f + 0.12f * music.beat : 0.05f}, kInk, 0, 16);
}

// --- Ghosts

void TouchSpriteGhost::FrameUpdate(const SpriteMusic& music, float seconds) {
  speed_ += (0.03f + 0.12f * music.headbob - speed_) * Clamp01(8 * seconds);
  way_ = std::fmod(way_ + speed_ * seconds, 1.0f);
  fly_ = std::fmod(fly_ + 0.5f * seconds, 1.0f);
  const float around = 2 * kPi * way_;
  at = Vector2(7.2f * std::cos(around), 1.9f + 1.9f * std::sin(around) + 0.25f * std::sin(2 * kPi * fly_));
}

void TouchSpriteGhost::Paint(Pictures::FlatPainter& painter, const SpriteMusic& music) const {
  if (music.alpha < 0.01f) return;
  const Vector2 place = at;
  const float size = 1 + music.inflate * music.beat, wave = fly_;
  painter.SetPlace([=](Vector2 p) {
    const float sway = p.y < -0.1f ? 0.12f * std::sin(2 * kPi * wave + p.y * 5) : 0;
    return place + Vector2(p.x + sway, p.y) * size;
  });
  std::vector<Vector2> outline = RoundBoxArc({0, 0.1f}, {0.55f, 0.62f}, 2.2f, 0, 180);
  for (int i = 0; i <= 6; ++i)
    outline.push_back({-0.55f + 1.1f * static_cast<float>(i) / 6, i % 2 == 0 ? -0.8f : -0.55f});
  const Color color = Color::Hsv(way_, 0.35f, 1).WithAlpha(0.8f * music.alpha);
  painter.Round({0, -0.1f}, outline, color);
  const Color ink = kInk.WithAlpha(music.alpha);
  for (float side : {-0.2f, 0.2f}) painter.Disc({side, 0.22f}, {0.1f, 0.14f}, ink, 0, 12);
  painter.Disc({0, -0.1f}, {0.11f, 0.07f + 0.1f * music.beat}, ink, 0, 12);
}

// --- Dancers

void TouchSpriteForegroundSquare::FrameUpdate(const SpriteMusic& music, float seconds) {
  speed_ += (0.02f + 0.1f * music.headbob - speed_) * Clamp01(8 * seconds);
  way_ = std::fmod(way_ + speed_ * seconds, 1.0f);
  const float hop = std::abs(std::sin(kPi * (music.beat + (odd_ ? 0.5f : 0.0f))));
  at = Vector2(-10 + 20 * way_, -4.45f + music.pitch * 0.45f * hop);
}

void TouchSpriteForegroundSquare::Paint(Pictures::FlatPainter& painter, const SpriteMusic& music) const {
  if (music.alpha < 0.01f) return;
  const Vector2 place = at;
  const float size = 0.8f * (1 + music.inflate * music.beat), lean = 0.25f * std::sin(2 * kPi * music.beat);
  painter.SetPlace([=](Vector2 p) { return place + Vector2(p.x + lean * p.y, p.y) * size; });
  const Color color = (odd_ ? kColors[1] : kColors[0]).WithAlpha(music.alpha),
              ink = kInk.WithAlpha(music.alpha);
  for (float side : {-0.25f, 0.25f})
    painter.Line({side, -0.4f}, {side * 1.3f, -0.75f}, 0.14f, 0.18f, Lerp(color, ink, 0.3f));
  Box(painter, {}, {0.52f, 0.5f}, odd_ ? 5.0f : 2.2f, color);
  for (float side : {-0.19f, 0.19f}) {
    painter.Disc({side, 0.12f}, {0.16f, 0.16f}, kWhite.WithAlpha(music.alpha), 0, 14);
    painter.Disc({side, 0.12f}, {0.09f, 0.09f}, ink, 0, 12);
  }
  painter.Bowl({0, -0.1f}, {0.17f, 0.16f}, ink);
}

// --- All of them

void BasementSpriteManager::Fields(FieldVisitor& f) {
  f("back", back), f("front", front), f("caveHoles", caveHoles);
  f("ghostCount", ghostCount), f("foregroundSquareCount", foregroundSquareCount);
}

void BasementSpriteManager::Init() {
  for (Vector2 hole : caveHoles)
    singers_.sprites.push_back(
        std::make_unique<TouchSpriteCave>(hole, static_cast<int>(singers_.sprites.size())));
  for (int i = 0; i < ghostCount; ++i)
    ghosts_.sprites.push_back(
        std::make_unique<TouchSpriteGhost>(static_cast<float>(i) / static_cast<float>(ghostCount)));
  for (int i = 0; i < foregroundSquareCount; ++i)
    (i % 2 == 0 ? dancers_ : oddDancers_)
        .sprites.push_back(std::make_unique<TouchSpriteForegroundSquare>(
            static_cast<float>(i) / static_cast<float>(foregroundSquareCount), i % 2 == 1));
}

void BasementSpriteManager::AddActiveTouch(Toolkit::STTouch& touch) {
  const Vector2 point = touch.ScreenPositionAtDepthOnPlane(0).XY();
  for (Kind* kind : {&singers_, &ghosts_, &dancers_, &oddDancers_})
    for (const std::unique_ptr<TouchSprite>& sprite : kind->sprites)
      if (!touch.Used && sprite->Contains(point)) {
        touch.Used = true;
        sprite->TouchStart(touch);
      }
}

void BasementSpriteManager::ReleaseTouches() {
  for (Kind* kind : {&singers_, &ghosts_, &dancers_, &oddDancers_})
    for (const std::unique_ptr<TouchSprite>& sprite : kind->sprites)
      if (sprite->touchRef && sprite->touchRef->Ended()) sprite->TouchEnd();
}

void BasementSpriteManager::AppearCaveSingers(bool appear) {
  for (const std::unique_ptr<TouchSprite>& sprite : singers_.sprites) {
    auto& singer = static_cast<TouchSpriteCave&>(*sprite);
    appear ? singer.Appear() : singer.Disappear();
  }
}

void BasementSpriteManager::Listen(Kind& kind, float pull, float seconds) {
  const BasementSongSequencer& songs = *Basement::Instance()->songSequencer;
  SpriteMusic& music = kind.music;
  music.beat = std::abs(std::sin(kPi * songs.GetBeat()));
  music.pitch = songs.GetMasterPitch();
  music.headbob = pull;
  music.inflate = 0.05f + 0.25f * pull;
  if (pull > 0.1f)
    music.alpha += (1 - music.alpha) * Clamp01(3 * seconds);
  else
    music.alpha = std::max(0.0f, music.alpha - seconds);
  for (const std::unique_ptr<TouchSprite>& sprite : kind.sprites) sprite->FrameUpdate(music, seconds);
}

void BasementSpriteManager::LateTick() {
  const float seconds = Time::DeltaTime();
  const BasementMonster& monster = *Basement::Instance()->basementMonster;
  ReleaseTouches();
  AppearCaveSingers(monster.leftEye.IsHeld());
  Listen(singers_, monster.leftEye.GetRepositionOverMaxClamp(), seconds);
  Listen(ghosts_, monster.rightEye.GetRepositionOverMaxClamp(), seconds);
  Listen(dancers_, monster.leftEar.GetRepositionOverMaxClamp(), seconds);
  Listen(oddDancers_, monster.rightEar.GetRepositionOverMaxClamp(), seconds);
  CheckGhostRainbow();
  Paint(*back, {&singers_, &ghosts_});
  Paint(*front, {&dancers_, &oddDancers_});
}

// For both eyes pulled at the same time, and both ears.
void BasementSpriteManager::CheckGhostRainbow() {
  _hasDraggedBothEyes |= singers_.music.headbob > 0.1f && ghosts_.music.headbob > 0.1f;
  _hasDraggedBothEars |= dancers_.music.headbob > 0.1f && oddDancers_.music.headbob > 0.1f;
  if (_hasDraggedBothEyes && _hasDraggedBothEars)
    Achievements::SetAchievementCompleted(Achievements::AchievementsList::ghostRainbow);
}

void BasementSpriteManager::Paint(MeshRenderer& canvas, std::initializer_list<const Kind*> kinds) const {
  Mesh& mesh = Pictures::PaintedToy::EmptyMesh(canvas);
  Pictures::FlatPainter painter(mesh);
  for (const Kind* kind : kinds)
    for (const std::unique_ptr<TouchSprite>& sprite : kind->sprites) sprite->Paint(painter, kind->music);
  Pictures::PaintedToy::Show(mesh);
}

}  // namespace Creakhall
