/*
 * Builds the row of slots, shows a scaled model in each, and makes the toys that leave them.
 * CreateShelfItems makes the slots, and Offer enters each in the editor's map under its prefab
 * names. Loading a world looks its toys up in that map, so the slots must be there first. Toys
 * drawn by finger and toys from the file both pass through FinishPrefab, which gives them the
 * holder that saving reads. QVAlignable stands apart and only moves its object to suit the
 * screen's width.
 */
#include "modules/Drivlo/shelf/Shelf.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/creatures/LivingObject.h"
#include "modules/Drivlo/editor/Draggable.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/editor/Homing.h"
#include "modules/Drivlo/game/Constants.h"
#include "modules/Drivlo/game/SystemSettings.h"
#include "modules/Drivlo/gui/GuiController.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Drivlo {

static Ref<SceneObject> Template(const std::string& name) {
  return Toolkit::Visit::Load<SceneObject>("things/" + name + ".template");
}

void QVShelfItemConfig::Fields(FieldVisitor& f) {
  f("m_PrefabName", prefabName), f("m_AmountInShelf", amountInShelf);
  f("m_UseCustomScale", useCustomScale), f("m_CustomScale", customScale),
      f("m_CustomScaleArray", customScaleArray), f("m_UseCustomYScale", useCustomYScale),
      f("m_CustomYScale", customYScale);
}
// Position and rotation are not set here. SerializeItemConfigs fills them in from the toy's home.
QVItemConfig QVShelfItemConfig::Item(int index) const {
  QVItemConfig item;
  item.prefabName = prefabName;
  item.prefabIndex = index;
  item.useCustomScale = useCustomScale;
  item.customScale = customScale;
  item.customScaleArray = customScaleArray;
  item.useCustomYScale = useCustomYScale;
  item.customYScale = customYScale;
  return item;
}

// --- One slot

void QVShelfItem::Fields(FieldVisitor& f) {
  QVGUIElement::Fields(f);
  f("m_IconMesh", iconMesh), f("m_IconSize", iconSize_);
}

// Must come before OnStart, whose ShowModel reads myConfig.
void QVShelfItem::Offer(const QVShelfItemConfig& config) {
  myConfig = config;
  // emplace keeps the first entry, so when two slots offer the same name, loaded toys count
  // against the slot that was offered first.
  for (const std::string& name : config.prefabName)
    QVEditor::activeEditor->shelfItemsByPrefabName.emplace(name, this);
  QVSystemSettings::DeviceLevelChangeCallback.Add(this, &QVShelfItem::ConstrainCurrentAmountPerDevice);
  // The callback reports changes only, so the limit for the present level is worked out here,
  // before it is copied into currentAmount.
  ConstrainCurrentAmountPerDevice();
  currentAmount = maxAmount;
}
void QVShelfItem::OnStart() {
  ShowModel();
  SetIconImage(false);
}

// Rounds up, so a slot with at least one toy never drops to none: an amount of 4 gives 4 on High,
// 2 on Crap and 3 otherwise. currentAmount is not touched; RestoreItem brings it under a lowered
// limit.
void QVShelfItem::ConstrainCurrentAmountPerDevice() {
  const Device_Performance level = QVSystemSettings::DeviceLevel;
  const float share = level == Device_Performance::High   ? 1
                      : level == Device_Performance::Crap ? 0.33f
                                                          : 0.75f;
  maxAmount = CeilToInt(share * static_cast<float>(myConfig.amountInShelf));
}

// The same meshes as the real thing, as large as the slot allows, turned as it will stand in the world.
void QVShelfItem::ShowModel() {
  // Only the first variant is shown, whichever one is handed out next.
  Ref<SceneObject> prefab =
      myConfig.prefabName.empty() ? Ref<SceneObject>() : Template(myConfig.prefabName[0]);
  if (!prefab || !iconMesh) return;
  // All copies take the icon's own material instead of the toy's, so that SetIconImage can whiten
  // every part in the same way.
  const Ref<Material>& look = iconMesh->Get<MeshRenderer>()->SharedMaterial();
  std::vector<Bounds> all;
  for (const Ref<MeshRenderer>& part : prefab->GetAllBelow<MeshRenderer>(Inactive::kInclude)) {
    Ref<SceneObject> copy = SceneObject::Create(part->OwnerName(), &*iconMesh);
    // The part's world pose in the template becomes its local pose under the icon. The bounds
    // below are measured in that same space, so the box fits the copies.
    copy->SetLocalPosition(part->Owner().Position());
    copy->SetLocalRotation(part->Owner().Rotation());
    copy->SetLocalScale(part->Owner().LossyScale());
    Ref<MeshRenderer> seen = copy->Add<MeshRenderer>();
    seen->SetSharedMesh(part->SharedMesh());
    seen->SetSharedMaterial(look);
    all.push_back(part->SharedMesh()->GetBounds().Transformed(part->Owner().LocalToWorld()));
  }
  // Without a part there is no first box to start from.
  if (all.empty()) return;
  Bounds box = all[0];
  for (const Bounds& each : all) box.Encapsulate(each);
  // As high as the others, unless it is too wide for its slot; large things are a little larger.
  constexpr float kWidest = 1.25f, kTurn = 28;
  const Vector3 size = box.Size();
  // The largest side sets the height to aim for: 0.72 up to a size of 2, 0.89 at 6, and 1.06 from
  // 10 on. The width is what the box covers from left to right once it is turned by kTurn.
  const float share = Lerp(0.72f, 1.06f, Clamp01((std::max({size.x, size.y, size.z}) - 2) / 8)),
              width = size.x * std::cos(kTurn * kDegToRad) + size.z * std::sin(kTurn * kDegToRad);
  // The smaller limit wins. A box of 4 x 2 x 4 has share 0.805 and width 5.41, so height allows
  // 0.40 and width 0.23; with an icon size of 1.9 the scale is about 0.44. The lower bounds of 0.1
  // keep a flat model from dividing by zero.
  const float scale = iconSize_ * std::min(share / std::max(size.y, 0.1f), kWidest / std::max(width, 0.1f));
  // The right-hand turn about the upright axis acts first, then the tilt.
  const Quaternion turn = Quaternion::Euler(-24, 0, 0) * Quaternion::Euler(0, 180 + kTurn, 0);
  iconMesh->SetLocalScale(scale);
  iconMesh->SetLocalRotation(turn);
  // Puts the middle of the box, not the template's origin, at the centre of the slot. The offset
  // has to be turned and scaled just as the model is.
  iconMesh->SetLocalPosition(turn * box.center * -scale);
}

// White while one of them is carried, pale when there is none left.
void QVShelfItem::SetIconImage(bool turnOff) {
  if (!iconMesh) return;
  PropertyBlock look;
  // Set on each renderer, because the copies share one material.
  look.SetFloat("_Whiteness", turnOff ? 1 : currentAmount < 1 ? 0.75f : 0);
  for (const Ref<MeshRenderer>& part : iconMesh->GetAllBelow<MeshRenderer>()) part->SetPropertyBlock(look);
}

void QVShelfItem::RestoreItem(bool full) {
  // Capped at maxAmount, so a toy that comes back to a full slot doesn't raise the count.
  currentAmount = full ? maxAmount : std::min(currentAmount + 1, maxAmount);
  SetIconImage(false);
}

// --- Out of it

bool QVShelfItem::GrabObjectFromShelf(Vector2 point) {
  if (currentAmount <= 0) return false;
  CreateInstance(point);
  --currentAmount;
  SetIconImage(true);
  return true;
}

// Looks for the ground first, then for the flat plane at height 0, and falls back on the slot's
// own position if the ray meets neither.
Vector3 QVShelfItem::PlaceUnder(Vector2 point) const {
  constexpr float kFar = 1000;
  const Ray ray = Camera::Main()->ScreenRay(point);
  const RaycastHit3D ground =
      Physics3D::Raycast(ray, kFar, {QVConstants::Mask(QVConstants::Layers::Ground), true});
  float distance = ground.distance;
  if (!ground && !Plane({0, 1, 0}, {}).Raycast(ray, distance)) return Owner().Position();
  // Measured back along the ray, so the toy stays under the finger on the screen: a hit at
  // distance 60 gives a point at distance 37.
  return ray.At(distance - HeightOffsetForNewObjects);
}

void QVShelfItem::CreateInstance(Vector2 point) {
  // The index wraps before it is used: three variants come out as 0, 1, 2, 0.
  if (curPrefabIndex_ >= static_cast<int>(myConfig.prefabName.size())) curPrefabIndex_ = 0;
  const int index = curPrefabIndex_++;
  const Vector3 place = PlaceUnder(point);
  const QVItemConfig item = myConfig.Item(index);
  Ref<SceneObject> prefab = Template(item.Name());
  if (!prefab) return;
  // The half turn is the same as the 180 in ShowModel, so toy and icon face alike.
  Ref<SceneObject> made = InstantiateAt(&*prefab, place, Quaternion::Euler(0, 180, 0) * prefab->Rotation());
  FinishPrefab(*made, item, index);
  Ref<QVDraggable> draggable = made->GetBelow<QVDraggable>();
  if (!draggable)
    return Log::Warning("QVShelfItem.CreateInstance... newObject " + made->Name() +
                        "contains no draggable!(?)");
  VirtualTouch touch;
  // The touch carries the toy's place in the world, not the finger's point on the screen.
  touch.position = touch.rawPosition = place;
  StartRoutine(DraggableSetup(draggable, touch));
  QVEditor::draggingObject = draggable;
}

Routine QVShelfItem::DraggableSetup(Ref<QVDraggable> draggable, VirtualTouch touch) {
  // The rest waits for the end of the frame, while CreateInstance has already named the toy as the
  // dragged object.
  co_await EndOfFrame();
  Ref<QVHoming> homing = draggable->Get<QVHoming>();
  if (homing && homing->MyLivingObject)
    if (Ref<QVLivingObject> creature = homing->MyLivingObject->Get<QVLivingObject>())
      creature->doDeactivate(true);
  if (homing) homing->TestDestroyConfJoint();
  // The toy must know its slot before the drag is set up.
  draggable->MyShelfItem = this;
  draggable->SetUpForDraggingFromShelf(touch);
  controller->currentQVD = draggable;
}

QVShelfItem::Object QVShelfItem::InstantiatePrefabFromConfig(const QVItemConfig& config, int index,
                                                             const Vector3& position,
                                                             const Quaternion& rotation) {
  // at() throws std::out_of_range for an index outside the variants. UnSerializeItemConfigs asks
  // IsValid before it calls.
  const std::string& name = config.prefabName.at(static_cast<size_t>(index));
  Ref<SceneObject> prefab = Template(name);
  if (!prefab) return {};
  Ref<SceneObject> made = InstantiateAt(&*prefab, position, rotation);
  Ref<QVDraggable> draggable = made->GetBelow<QVDraggable>();
  if (!draggable) {
    Log::Error("no draggable found in object " + made->Name());
    // Leaves before FinishPrefab, so this object stays in the world without a holder and won't be
    // in the next save.
    return made;
  }
  draggable->RemoveShadow();
  const auto& slots = QVEditor::activeEditor->shelfItemsByPrefabName;
  const auto slot = slots.find(name);
  if (slot == slots.end()) {
    Log::Info("Couldn't find shelf item for " + made->Name() + ", skipping this object.");
    // The object already stands in the scene, so it has to be taken out again. No holder points to
    // it yet.
    DestroyNow(made);
    return {};
  }
  draggable->MyShelfItem = slot->second;
  // Stops at zero, since a world may hold more than the slot does: three saved toys take a slot of
  // 2 to 1, 0 and 0.
  if (slot->second->currentAmount > 0) --slot->second->currentAmount;
  slot->second->SetIconImage(false);
  FinishPrefab(*made, config, index);
  return made;
}

// From now on it belongs to the world.
void QVShelfItem::FinishPrefab(SceneObject& object, const QVItemConfig& config, int index) {
  Ref<QVDraggable> draggable = object.GetBelow<QVDraggable>();
  if (!draggable)
    return Log::Warning("QVShelfItem.FinishPrefab found no draggable component in " + object.Name() +
                        " for config " + config.Name());
  Ref<QVItemConfigHolder> holder = draggable->Owner().Add<QVItemConfigHolder>();
  holder->itemConfig = config;
  holder->itemConfig.prefabIndex = index;
  holder->homing = object.GetBelow<QVHoming>();
  // From here on SerializeItemConfigs finds the toy.
  QVEditor::activeEditor->allItemConfigHolders.push_back(holder);
  if (const Ref<SceneObject>& folder = QVEditor::activeEditor->objectsFolder) object.SetParent(&*folder);
  if (config.useCustomScale) object.SetLocalScale(holder->itemConfig.Scale());
  for (const Ref<QVHoming>& homing : draggable->GetAllBelow<QVHoming>()) homing->SetHome(homing->Owner());
}

// --- All of them

void QVShelfSetup::Fields(FieldVisitor& f) {
  f("m_ItemConfigs", itemConfigs), f("m_XInterval", xInterval), f("m_ShelfItemScale", shelfItemScale),
      f("m_ShelfItemPrefabName", shelfItemPrefabName);
}

std::vector<Ref<QVShelfItem>> QVShelfSetup::CreateShelfItems(SceneObject& holder) {
  std::vector<Ref<QVShelfItem>> items;
  Ref<SceneObject> prefab = Toolkit::Visit::Load<SceneObject>("gui/" + shelfItemPrefabName + ".template");
  if (!prefab) return items;
  for (const QVShelfItemConfig& config : itemConfigs) {
    Ref<QVShelfItem> item = Instantiate(&*prefab, &holder)->Get<QVShelfItem>();
    // Each slot overwrites this, so the last one's size remains.
    itemRadius = item->sizeXWorld;
    item->Offer(config);
    item->Owner().SetName("Slot " + config.prefabName.at(0));
    // items.size() is this slot's index, as it is added only below. With an interval of 4 the
    // slots stand at 0, 4 and 8.
    item->Owner().SetLocalPosition({static_cast<float>(items.size()) * xInterval, 0, 0});
    item->Owner().SetLocalScale(shelfItemScale);
    items.push_back(item);
  }
  return items;
}

void QVAlignable::OnStart() {
  for (const Ref<Renderer>& part : GetAllBelow<Renderer>()) {
    // Keeps the largest half size of any part on each axis, as if all of them were centred on the
    // object.
    const Vector3 half = part->WorldBounds().extents;
    rendererOffset_ = {std::max(rendererOffset_.x, half.x), std::max(rendererOffset_.y, half.y),
                       std::max(rendererOffset_.z, half.z)};
  }
  // 1 on a 4:3 screen, where nothing moves.
  const float wider = Camera::Main()->Aspect() * 0.75f;
  const float edge = alignment == Alignment::Left    ? rendererOffset_.x
                     : alignment == Alignment::Right ? -rendererOffset_.x
                                                     : 0;
  Vector3 place = Owner().LocalPosition();
  // Scales the chosen edge and then goes back to the middle. On 16:9 a left-aligned object at -8
  // with half width 1 has its edge at -9; that moves to -12, and the object to -11.
  place.x = (place.x - edge) * wider + edge;
  Owner().SetLocalPosition(place);
}

}  // namespace Drivlo
