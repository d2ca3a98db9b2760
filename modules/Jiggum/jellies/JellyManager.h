#pragma once
// Puts jellies into a realm and takes them out. Equal neighbours grow together, others mix.
#include "modules/Jiggum/world/SectionManager.h"

namespace Jiggum {

// Who and what is around the jellies.
class JellySurroundings {
 public:
  virtual ~JellySurroundings() = default;
  virtual bool IsCharacterIn(const engine::Rect& area) const = 0;
  virtual void OnJellyRemoved(Cell cell) = 0;
  virtual void OnEmptyCellFilled(Cell cell) = 0;
  virtual void AddNewObjectAt(const JObjectBlueprint& blueprint, Cell cell) = 0;
};

class JellyManager {
 public:
  struct DropJellyResult {
    bool didConnect = false, didMerge = false, transformedToObject = false;
    bool wasRefused = false;  // somebody is there
  };
  explicit JellyManager(SectionManager& sections, JellySurroundings* around = nullptr)
      : sections_(sections), around_(around) {}

  Jelly JellyAtPosition(Cell cell) const { return sections_.JellyAt(cell); }
  // Mixes with what is there. Some mixtures become another jelly or a thing; what is new goes into the
  // inventory.
  DropJellyResult DropJellyAtPosition(const Jelly& jelly, Cell cell, JellyAnimationFlag flag,
                                      bool addToInventory = false);
  // In place of what is there. False when that is the same already.
  bool DrawJellyAtPosition(const Jelly& jelly, Cell cell);
  bool RemoveJellyAtPosition(Cell cell, JellyAnimationFlag flag = JellyAnimationFlag::NONE,
                             bool playSound = true);
  void PrepareRemoveJellyAtPosition(Cell cell);  // shows that one more tap takes it away
  void UpdateConnectionsAtPosition(Cell cell);

  // It and all that it touches side by side, of whatever kinds, the nearest first; `maxLimit` -1: all.
  std::vector<Cell> FloodfillJelliesFromPosition(Cell cell, int maxLimit) const;

  // Nobody loses the pipe that he is in.
  bool CanRemoveAtPosition(Cell cell) const;
  bool IsCharacterOccupying(Cell cell) const { return around_ && around_->IsCharacterIn(RectOf(cell)); }

  // The eight neighbours in the order of AllConnections, changed in place; `remove` parts the jelly from all
  // of them. True when it has grown together with any.
  static bool UpdateConnections(Jelly& jelly, std::array<Jelly, 8>& neighbours, bool remove);

 private:
  bool DropAndGroupJellyAtPosition(const Jelly& jelly, Cell cell, JellyAnimationFlag flag);
  bool Connect(Jelly& jelly, Cell cell, bool remove);
  SectionManager& sections_;
  JellySurroundings* around_;
};

}  // namespace Jiggum
