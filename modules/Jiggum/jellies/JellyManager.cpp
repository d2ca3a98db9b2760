/*
 * Puts jellies into the sections and takes them out, keeping the connection bits of neighbours in
 * step. A drop first decides what the cell becomes (a mixture, another jelly or a thing), then
 * DropAndGroupJellyAtPosition works out the connections and writes the cell. Connect reads the
 * eight neighbours as copies, lets UpdateConnections change them and writes back those that
 * differ. The surroundings may be null, and then nobody is told and no cell counts as occupied.
 */
#include "modules/Jiggum/jellies/JellyManager.h"

#include "modules/Jiggum/effects/JelliesParticleHub.h"
#include "modules/Jiggum/inventory/InventoryManager.h"
#include "modules/Jiggum/jellies/JellyHub.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"

namespace Jiggum {

using enum JellyAnimationFlag;

static void Join(Jelly& jelly, Jelly& other, JellyConnection connection, bool connected) {
  // Both ends are changed together, so a link is never known to one jelly only.
  if (connected) {
    jelly.Connections |= connection;
    other.Connections |= OppositeConnection(connection);
  } else {
    jelly.Connections &= ~connection;
    other.Connections &= ~OppositeConnection(connection);
  }
}

// A corner is closed where four equal jellies meet, so that the drawing has no hole there. The order matters:
// a corner looks at the axes before it.
bool JellyManager::UpdateConnections(Jelly& jelly, std::array<Jelly, 8>& neighbours, bool remove) {
  bool didConnect = false;
  // Even places are sides, odd ones the corners between them. The fifth round, k = 8, wraps round
  // to side 0 and only does corner 7, which needs sides 6 and 0 joined before.
  for (size_t k = 0; k <= 8; k += 2) {
    JellyConnection axis = AllConnections[k % 8];
    Jelly& side = neighbours[k % 8];
    if (k < 8) {
      bool joined = side && !remove && jelly.SameAsJelly(side);
      Join(jelly, side, axis, joined);
      didConnect |= joined;
    }
    if (k < 2) continue;
    Jelly &corner = neighbours[k - 1], &previous = neighbours[k - 2];
    JellyConnection previousAxis = AllConnections[k - 2], across = AllConnections[(k + 5) % 8];
    // The side's link in the direction of the previous axis leads to the corner, so this asks
    // whether the corner has grown together with the side too. For k = 2 that is corner 1, between
    // sides 0 and 2.
    bool whole = corner && previous && side && !remove && (jelly.Connections & axis) &&
                 (jelly.Connections & previousAxis) && (side.Connections & previousAxis);
    Join(jelly, corner, AllConnections[k - 1], whole);
    // The two sides touch each other diagonally across the same point, so their link opens and
    // closes with the corner. For k = 2 it is seen from side 2 as AllConnections[(2 + 5) % 8],
    // which is entry 7.
    Join(side, previous, across, whole);
  }
  return didConnect;
}

// Writes the neighbours only; the jelly itself changes just in the caller's copy, and the caller
// has to write its cell.
bool JellyManager::Connect(Jelly& jelly, Cell cell, bool remove) {
  std::array<Jelly, 8> neighbours;
  for (size_t i = 0; i < 8; ++i)
    neighbours[i] = sections_.JellyAt(cell + OffsetFromConnection(AllConnections[i]));
  const std::array<Jelly, 8> before = neighbours;
  const bool didConnect = UpdateConnections(jelly, neighbours, remove);
  for (size_t i = 0; i < 8; ++i)
    if (before[i] && before[i].Connections != neighbours[i].Connections)
      sections_.SetJelly(cell + OffsetFromConnection(AllConnections[i]), neighbours[i]);
  return didConnect;
}

void JellyManager::UpdateConnectionsAtPosition(Cell cell) {
  Jelly jelly = JellyAtPosition(cell);
  // Runs for an empty cell too, so that neighbours can drop links that lead into it.
  Connect(jelly, cell, false);
  if (jelly) sections_.SetJelly(cell, jelly);
}

bool JellyManager::DropAndGroupJellyAtPosition(const Jelly& jelly, Cell cell, JellyAnimationFlag flag) {
  // Starts from the type alone, since the old connections belong to another place; they are only
  // handed to SetJelly along with the flag.
  Jelly dropped(jelly.CompoundType);
  // Emptiness is asked before the cell is written, as afterwards it would be lost.
  const bool didConnect = Connect(dropped, cell, false), wasEmpty = !JellyAtPosition(cell);
  sections_.SetJelly(cell, dropped, flag, jelly.Connections);
  if (wasEmpty && around_) around_->OnEmptyCellFilled(cell);
  return didConnect;
}

JellyManager::DropJellyResult JellyManager::DropJellyAtPosition(const Jelly& original, Cell cell,
                                                                JellyAnimationFlag flag,
                                                                bool addToInventory) {
  DropJellyResult result;
  // Refused before anything is mixed, written or added to the inventory.
  if (IsCharacterOccupying(cell)) {
    JelliesParticleHub::Fire("DestroyJelly", MiddleOf(cell));
    result.wasRefused = true;
    return result;
  }
  Jelly jelly = original;
  const Jelly below = JellyAtPosition(cell);
  // A drop that merging leaves as it was is no mixture and goes straight on to the writing.
  if (below && jelly.TypeAfterMergeWithJelly(below) != jelly.CompoundType) {
    jelly.CompoundType = jelly.TypeAfterMergeWithJelly(below);
    // With other flags the type still changes, but the animation stays as asked and didMerge stays
    // false.
    result.didMerge = flag == APPEAR_AS_MOVED || flag == APPEAR_AS_NEW;
    if (result.didMerge) flag = APPEAR_AS_MERGE;
    const Item found = JellyHub::Get().MergeResultFromCompoundType(jelly.CompoundType);
    if (found) InventoryManager::AddFound(found);
    // A thing takes the jelly's place: the old jelly goes, the mixture is never written, and the
    // result tells of nothing but the transformation.
    if (const JObjectBlueprint* blueprint = BlueprintForType(found.object)) {
      RemoveJellyAtPosition(cell, REMOVE_AS_PICKED_UP);
      if (around_) around_->AddNewObjectAt(*blueprint, cell);
      return {.transformedToObject = true};
    }
    if (found) jelly.CompoundType = found.jelly;
  }
  // Comes after the exchange above, so what is added is the mixture that really lands in the cell.
  if (addToInventory && jelly.CompoundType.FilledCount() > 1)
    InventoryManager::AddFound(Item(jelly.CompoundType));
  result.didConnect = DropAndGroupJellyAtPosition(jelly, cell, flag);
  return result;
}

bool JellyManager::DrawJellyAtPosition(const Jelly& jelly, Cell cell) {
  if (jelly.SameAsJelly(JellyAtPosition(cell))) return false;
  DropAndGroupJellyAtPosition(jelly, cell, APPEAR_WITH_DIRECTION);
  return true;
}

// The list is both the result and the queue: cells found are appended and visited in turn, by
// index because push_back may move the storage. With a limit of 2 it returns the start and its
// first filled neighbour; a filled start is returned even with a limit of 0.
std::vector<Cell> JellyManager::FloodfillJelliesFromPosition(Cell cell, int maxLimit) const {
  std::vector<Cell> found;
  if (JellyAtPosition(cell)) found.push_back(cell);
  for (size_t i = 0; i < found.size(); ++i)
    for (const Cell& step : {Cell{-1, 0}, Cell{0, 1}, Cell{1, 0}, Cell{0, -1}}) {
      const Cell next = found[i] + step;
      if (maxLimit >= 0 && found.size() >= static_cast<size_t>(maxLimit)) return found;
      if (JellyAtPosition(next) && std::find(found.begin(), found.end(), next) == found.end())
        found.push_back(next);
    }
  return found;
}

bool JellyManager::CanRemoveAtPosition(Cell cell) const {
  return !JellyAtPosition(cell).IsTransport() || !IsCharacterOccupying(cell);
}

bool JellyManager::RemoveJellyAtPosition(Cell cell, JellyAnimationFlag flag, bool playSound) {
  Jelly jelly = JellyAtPosition(cell);
  if (!jelly || !CanRemoveAtPosition(cell)) return false;
  // Parts the neighbours first; the cell itself is emptied by the next call, and only then are the
  // surroundings told.
  Connect(jelly, cell, true);
  sections_.SetJelly(cell, Jelly(), flag);
  if (around_) around_->OnJellyRemoved(cell);
  if (playSound) JelliesAudioHubGame::Play(&JelliesAudioHubGame::JellyDelete);
  return true;
}

// The cells stay as they are; they only look as they will when it has gone.
void JellyManager::PrepareRemoveJellyAtPosition(Cell cell) {
  const Jelly jelly = JellyAtPosition(cell);
  if (jelly.CompoundType.FilledCount() > 1) InventoryManager::AddFound(Item(jelly.CompoundType));
  std::array<Jelly, 8> neighbours;
  for (size_t i = 0; i < 8; ++i)
    neighbours[i] = sections_.JellyAt(cell + OffsetFromConnection(AllConnections[i]));
  const std::array<Jelly, 8> before = neighbours;
  // UpdateConnections changes what it is given, so it works on a copy and the jelly is written
  // back with its connections as they were.
  Jelly parted = jelly;
  UpdateConnections(parted, neighbours, true);
  // Each neighbour is written with its old state; the connections it will have go along only for
  // the animation.
  for (size_t i = 0; i < 8; ++i)
    if (before[i] && before[i].Connections != neighbours[i].Connections)
      sections_.SetJelly(cell + OffsetFromConnection(AllConnections[i]), before[i], PREPARE_REMOVE_CONNECTION,
                         neighbours[i].Connections);
  sections_.SetJelly(cell, jelly, PREPARE_REMOVE);
}

}  // namespace Jiggum
