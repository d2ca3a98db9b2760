#include "modules/Jiggum/jellies/JellyManager.h"

#include "modules/Jiggum/inventory/JellyMergeDatabase.h"

namespace Jiggum {

static void Join(Jelly& jelly, Jelly& other, JellyConnection connection, bool connected) {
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
    bool whole = corner && previous && side && !remove && (jelly.Connections & axis) &&
                 (jelly.Connections & previousAxis) && (side.Connections & previousAxis);
    Join(jelly, corner, AllConnections[k - 1], whole);
    Join(side, previous, across, whole);
  }
  return didConnect;
}

bool JellyManager::Connect(Jelly& jelly, Cell cell, bool remove) {
  std::array<Jelly, 8> neighbours;
  for (size_t i = 0; i < 8; ++i)
    neighbours[i] = sections_.JellyAt(cell + OffsetFromConnection(AllConnections[i]));
  const std::array<Jelly, 8> before = neighbours;
  bool didConnect = UpdateConnections(jelly, neighbours, remove);
  for (size_t i = 0; i < 8; ++i)
    if (before[i] && before[i].Connections != neighbours[i].Connections)
      sections_.SetJelly(cell + OffsetFromConnection(AllConnections[i]), neighbours[i]);
  return didConnect;
}

JellyManager::DropResult JellyManager::DropJelly(const Jelly& jelly, Cell cell) {
  DropResult result;
  Jelly dropped(jelly.CompoundType);
  if (Jelly below = JellyAt(cell)) {
    dropped.CompoundType = jelly.TypeAfterMergeWithJelly(below);
    result.didMerge = dropped.CompoundType != jelly.CompoundType;
  }
  if (result.didMerge) result.found = JellyMergeDatabase::MergeResultFromCompoundType(dropped.CompoundType);
  if (result.found.object != JObjectType::None) {
    RemoveJelly(cell, JellyChange::PickedUp);
    return result;
  }
  if (result.found) dropped.CompoundType = result.found.jelly;
  result.didConnect = Connect(dropped, cell, false);
  sections_.SetJelly(cell, dropped);
  OnChanged(cell, result.didMerge ? JellyChange::Merge : JellyChange::Popup, dropped);
  return result;
}

bool JellyManager::DrawJelly(const Jelly& jelly, Cell cell) {
  if (jelly.SameAsJelly(JellyAt(cell))) return false;
  Jelly drawn(jelly.CompoundType);
  Connect(drawn, cell, false);
  sections_.SetJelly(cell, drawn);
  OnChanged(cell, JellyChange::Popup, drawn);
  return true;
}

bool JellyManager::RemoveJelly(Cell cell, JellyChange how) {
  Jelly jelly = JellyAt(cell);
  if (!jelly) return false;
  const Jelly removed = jelly;
  Connect(jelly, cell, true);
  sections_.SetJelly(cell, Jelly());
  OnChanged(cell, how, removed);
  return true;
}

}  // namespace Jiggum
