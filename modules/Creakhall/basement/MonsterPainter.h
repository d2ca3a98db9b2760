/*
 * Keeps only references, so the painter, the monster and its animation must outlive this object.
 * Each call of Paint reads their state afresh, and no state of the picture is kept between calls.
 */
#pragma once
// Paints the basement's monster from behind to the front.
#include "modules/Creakhall/basement/BasementMonster.h"
#include "modules/Creakhall/basement/Shapes.h"

namespace Creakhall {

class MonsterPainter {
 public:
  MonsterPainter(Pictures::FlatPainter& painter, const BasementMonster& monster)
      : painter_(painter), monster_(monster), moves_(monster.animation) {}
  void Paint();

 private:
  using Vector2 = engine::Vector2;
  using Color = engine::Color;
  // Applied colour by colour, so that some parts can be left bright.
  Color Lit(const Color& color) const;  // asleep, it lies in the dark
  // Works out its own place in the world, so it comes before Paint sets one.
  void PaintShadow();
  void PaintEar(const InteractionInstrumentDrag& ear, float side);
  void PaintBrain();
  void PaintBrainFold(float longitude);
  void PaintHead();
  void PaintLid();
  void PaintThreads();
  void PaintMouth();
  void PaintTooth(const TeethPlayer::PlayableTooth& tooth);
  void PaintCheek(const InteractionInstrumentDrag& cheek);
  void PaintEye(const InteractionInstrumentEye& eye, bool left);
  void PaintNose();
  Pictures::FlatPainter& painter_;
  const BasementMonster& monster_;
  const BasementMonsterAnimation& moves_;
};

}  // namespace Creakhall
