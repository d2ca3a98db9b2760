/*
 * Turns the kitchen's toys, blobs and grips into plain data and lays them out again. Save and Load
 * number things alike, toys first and then blobs, and a grip is stored as such a number, so both
 * must build their lists in the same order. Blobs are not created on loading but picked from those
 * the manager has, by their looks.
 */
#include "modules/Creakhall/kitchen/layouts/SerializedKitchenNodeStructure.h"

#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

using Structure = SerializedKitchenNodeStructure;

void Structure::KitchenNodeStructureNodeInfo::Fields(FieldVisitor& f) {
  // The base's Fields is not virtual and is hidden by this one, so without this call position and
  // rotation would be missed.
  KitchenNodeStructureItem::Fields(f);
  f("nodeShape", nodeShape), f("nodePersonality", nodePersonality), f("isOnEyed", isOnEyed);
  f("isMouthless", isMouthless), f("tentacleConnections", tentacleConnections);
}

static Structure::KitchenNodeStructureItem PlaceOf(const SceneObject& object) {
  return {object.Position(), object.EulerAngles().z};
}

Structure::KitchenNodeStructure Structure::Save(const Kitchen& kitchen) {
  KitchenNodeStructure saved;
  std::vector<const KitchenToy*> items;
  for (const Ref<KitchenToy>& toy : kitchen.toyDispenser->GetActiveToys()) {
    saved.toys.push_back({PlaceOf(toy->Owner()), toy->toyShape});
    items.push_back(&*toy);
  }
  // Gathered in full before any arm is looked at, so a blob can refer to a later one. With three
  // toys, the first blob is 3 and the second 4.
  Blobs blobs;
  for (const Ref<KitchenNodeMonster>& node : kitchen.nodesManager->nodes)
    if (!node->IsAtBigMonster()) {
      blobs.push_back(node);
      items.push_back(&node->GetToy());
    }
  for (const Ref<KitchenNodeMonster>& node : blobs) {
    KitchenNodeStructureNodeInfo info{PlaceOf(node->Owner()), node->nodeShape,   node->nodePersonality,
                                      node->isOneEyed,        node->isMouthless, {}};
    for (const auto& tentacle : node->tentacles) {
      const auto found = std::ranges::find(items, tentacle->GetGrabbedToy().Get());
      // Free arms, and those holding something not in the list, are left out.
      if (tentacle->GetGrabbedToy() && found != items.end())
        info.tentacleConnections.push_back(static_cast<int>(found - items.begin()));
    }
    saved.nodes.push_back(std::move(info));
  }
  return saved;
}

int Structure::IndexOf(const Blobs& blobs, const KitchenNodeStructureNodeInfo& info) {
  const auto found = std::ranges::find_if(blobs, [&](const Ref<KitchenNodeMonster>& node) {
    // The shape is not compared, as Load changes it to the stored one anyway.
    return node->nodePersonality == info.nodePersonality && node->isOneEyed == info.isOnEyed &&
           node->isMouthless == info.isMouthless;
  });
  return found == blobs.end() ? -1 : static_cast<int>(found - blobs.begin());
}

void Structure::Load(const Kitchen& kitchen, const KitchenNodeStructure& structure) {
  Blobs candidates = kitchen.nodesManager->nodes;
  std::vector<KitchenToy*> items;  // none where nothing suits
  for (const KitchenNodeStructureToyInfo& info : structure.toys) {
    const Ref<KitchenToy> toy = kitchen.toyDispenser->GetToy(info.toyShape);
    // A missing toy still takes its place as null, or the numbers after it would shift.
    items.push_back(toy.Get());
    if (!toy) continue;
    toy->Owner().SetPosition(info.position);
    toy->Owner().SetEulerAngles({0, 0, info.rotation});
  }
  Blobs placed;
  for (const KitchenNodeStructureNodeInfo& info : structure.nodes) {
    const int index = IndexOf(candidates, info);
    placed.push_back(index < 0 ? nullptr : candidates[static_cast<size_t>(index)]);
    items.push_back(index < 0 ? nullptr : &placed.back()->GetToy());
    if (index < 0) continue;
    // Each blob is used once, so two alike entries need two alike blobs.
    candidates.erase(candidates.begin() + index);
    KitchenNodeMonster& node = *placed.back();
    node.shapeChanger.ChangeShape(*kitchen.nodesManager->GetNodeTypeInfo(info.nodeShape));
    kitchen.nodesManager->PrepareForPlayArea(node, info.position, info.rotation);
  }
  // Grips come after all placing, since a blob may hold one that is listed later.
  for (size_t i = 0; i < placed.size(); ++i)
    for (int connection : structure.nodes[i].tentacleConnections) {
      // A negative number turns huge in the cast, so it ends as null like one past the end, and
      // that grip is skipped.
      KitchenToy* toy =
          static_cast<size_t>(connection) < items.size() ? items[static_cast<size_t>(connection)] : nullptr;
      if (placed[i] && toy) placed[i]->ConnectNodeToToy(*toy, false);
    }
}

}  // namespace Creakhall
