/*
 * Runs the row of toys at the bottom of the screen. QVShelfSetup makes a slot for each configured
 * item, slides the strip in and out, scrolls the row and tells which slot lies under a finger.
 * Each QVShelfItem shows an icon built from its template's meshes, counts what is left and puts
 * the real object into the world. Every object made goes through InstantiatePrefabFromConfig,
 * which lowers the count; RestoreItem raises it again.
 */
#include "modules/Drivlo/editor/Shelf.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/editor/Draggable.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Drivlo {

static constexpr float kIconSize = 1.9f, kStripHeight = 2.7f;  // of the 10 units that the screen is high

static Ref<SceneObject> Template(const std::string& prefab) {
  return Toolkit::Visit::Load<SceneObject>("things/" + prefab + ".template");
}

// --- One slot

void QVShelfItem::Show(const QVShelfItemConfig& config) {
  myConfig = config;
  currentAmount = config.m_AmountInShelf;
  // The config needs at least one name, or at() throws. If the template cannot be loaded, the slot
  // simply has no icon.
  if (Ref<SceneObject> prefab = Template(config.m_PrefabName.at(0))) MakeIcon(*prefab);
}

// Figures look ahead, and shall look at the child.
static Quaternion TowardChild(const SceneObject& prefab) {
  return Quaternion::Euler(0, prefab.GetBelow<SkinnedMeshRenderer>(Inactive::kInclude) ? 180 : 0, 0);
}

// The same meshes as the real thing, as large as the slot allows.
void QVShelfItem::MakeIcon(const SceneObject& prefab) {
  Bounds all;
  bool isFirst = true;
  for (const Ref<MeshRenderer>& part : prefab.GetAllBelow<MeshRenderer>(Inactive::kInclude)) {
    Ref<SceneObject> copy = SceneObject::Create(part->OwnerName(), &Owner());
    // Where the part lies in the whole template becomes its place in the slot, so the copies need
    // no nesting.
    copy->SetLocalPosition(part->Owner().Position());
    copy->SetLocalRotation(part->Owner().Rotation());
    copy->SetLocalScale(part->Owner().LossyScale());
    Ref<MeshRenderer> seen = copy->Add<MeshRenderer>();
    seen->SetSharedMesh(part->SharedMesh());
    seen->SetSharedMaterials(part->SharedMaterials());
    Bounds bounds = part->SharedMesh()->GetBounds().Transformed(part->Owner().LocalToWorld());
    // The first box replaces the default one, which would otherwise draw the origin into the
    // bounds.
    std::exchange(isFirst, false) ? void(all = bounds) : all.Encapsulate(bounds);
  }
  // The longest side becomes 1.9 units: a toy 3.8 long is scaled by 0.5. The floor of 0.1 avoids
  // dividing by zero when there are no meshes.
  float scale = kIconSize / std::max({all.Size().x, all.Size().y, all.Size().z, 0.1f});
  // Applied from right to left: first toward the child, then 28 degrees around, then the tilt.
  Quaternion turn = Quaternion::Euler(-24, 0, 0) * Quaternion::Euler(0, 28, 0) * TowardChild(prefab);
  Owner().SetLocalScale(scale);
  Owner().SetLocalRotation(turn);
  // Puts the middle of the icon, not the template's origin, on the slot's place. That place must
  // therefore be set before Show is called, as OnCreate does.
  Owner().SetLocalPosition(Owner().LocalPosition() - turn * all.center * scale);
}

// An empty slot is grey.
void QVShelfItem::SetIconImage() {
  PropertyBlock look;
  // With stock left the block carries no colour, so the materials show their own.
  if (currentAmount < 1) look.SetColor("_Color", Color(0.45f, 0.42f, 0.6f));
  for (const Ref<MeshRenderer>& part : GetAllBelow<MeshRenderer>()) part->SetPropertyBlock(look);
}

bool QVShelfItem::Offers(const std::string& prefab) const {
  return std::find(myConfig.m_PrefabName.begin(), myConfig.m_PrefabName.end(), prefab) !=
         myConfig.m_PrefabName.end();
}
void QVShelfItem::RestoreItem() {
  // Never above the configured amount: with 3 of 3 in the shelf it stays 3.
  currentAmount = std::min(currentAmount + 1, myConfig.m_AmountInShelf);
  SetIconImage();
}

Ref<QVDraggable> QVShelfItem::GrabObjectFromShelf(const Vector3& place) {
  // PullFromShelf takes the empty result as a sign to go on scrolling.
  if (currentAmount <= 0) return {};
  QVItemConfig item;
  item.prefabName = myConfig.m_PrefabName;
  item.prefabIndex = curPrefabIndex;
  item.useCustomScale = myConfig.m_UseCustomScale;
  item.customScale = myConfig.m_CustomScale;
  item.position = place;
  if (Ref<SceneObject> prefab = Template(item.Name())) item.rotation = TowardChild(*prefab);
  // The variants take turns: with three names the index goes 0, 1, 2, 0.
  curPrefabIndex = (curPrefabIndex + 1) % static_cast<int>(myConfig.m_PrefabName.size());
  return InstantiatePrefabFromConfig(item);
}

Ref<QVDraggable> QVShelfItem::InstantiatePrefabFromConfig(const QVItemConfig& config) {
  Ref<SceneObject> prefab = Template(config.Name());
  if (!prefab) return {};
  // Without an "Objects" in the world the new object simply has no parent.
  Ref<SceneObject> parent = World::Find("Objects");
  Ref<SceneObject> object =
      InstantiateAt(&*prefab, config.position, config.rotation, parent ? &*parent : nullptr);
  object->SetLocalScale(config.Scale());
  Ref<QVDraggable> draggable = object->GetOrAdd<QVDraggable>();
  draggable->Settle();
  draggable->itemConfig = config;
  draggable->MyShelfItem = this;
  // Stops at 0, since this method, unlike GrabObjectFromShelf, also makes objects when the slot is
  // empty.
  currentAmount = std::max(currentAmount - 1, 0);
  SetIconImage();
  return draggable;
}

// --- All of them

void QVShelfSetup::Fields(FieldVisitor& f) {
  f("m_ItemConfigs", itemConfigs), f("m_Strip", m_Strip), f("m_Row", m_Row), f("m_XInterval", xInterval);
}

void QVShelfSetup::OnCreate() {
  for (const QVShelfItemConfig& config : itemConfigs) {
    Ref<SceneObject> slot = SceneObject::Create("Slot " + config.m_PrefabName.at(0), &*m_Row);
    // The size before the push is the slot's index, so the third slot stands at twice the
    // interval.
    slot->SetLocalPosition({static_cast<float>(items.size()) * xInterval, 0, 0});
    items.push_back(slot->Add<QVShelfItem>());
    items.back()->Show(config);
  }
  // The hidden place, 3.51 units down, is the same one that OnFrame steers for, so the strip does
  // not move at the start.
  m_Strip->SetLocalPosition({0, -kStripHeight * 1.3f, 0});
  MoveRow(-1000);
  // Far beyond the end on purpose: the clamp in MoveRow stops the row with its first slot at the
  // left edge.
  MoveRow(1000);
}

float QVShelfSetup::UnitsPerPixel() const { return 10.0f / static_cast<float>(Get<Camera>()->PixelHeight()); }

void QVShelfSetup::MoveRow(float way) {
  float half = 5 * Get<Camera>()->Aspect() - xInterval * 0.6f,
        length = static_cast<float>(items.size() - 1) * xInterval;
  Vector3 place = m_Row->LocalPosition();
  // A row that fits is centred, a longer one stops at its ends. With aspect 1.6 and interval 2,
  // half is 6.8: 5 slots are 8 long and sit at -4, while 11 are 20 long and move between -13.2 and
  // -6.8.
  place.x = 2 * half > length ? -length / 2 : Clamp(place.x + way, half - length, -half);
  m_Row->SetLocalPosition(place);
}

void QVShelfSetup::OnFrame() {
  float seconds = Time::DeltaTime();
  Vector3 place = m_Strip->LocalPosition();
  // Covers a share of the remaining way each frame, fast at first and then slower. The clamp keeps
  // a long frame from overshooting.
  place.y += ((menuShowing ? 0 : -kStripHeight * 1.3f) - place.y) * Clamp01(seconds * 9);
  m_Strip->SetLocalPosition(place);
  // During a scroll the finger moves the row itself; afterwards it coasts, losing 30 units a
  // second each second.
  if (isScrolling || myVelocity == 0) return;
  MoveRow(myVelocity * seconds);
  myVelocity = MoveTowards(myVelocity, 0, seconds * 30);
}

void QVShelfSetup::Scroll(float pixels) {
  isScrolling = true;
  float way = pixels * UnitsPerPixel();
  // Blends in 0.4 of the latest speed, so one jerky frame does not decide the coasting. A finger
  // that rests brings 10 down to 6, then 3.6. The test avoids dividing by a frame time of zero.
  if (Time::DeltaTime() > 0) myVelocity = Lerp(myVelocity, way / Time::DeltaTime(), 0.4f);
  MoveRow(way);
}

bool QVShelfSetup::Contains(Vector2 screen) const {
  // A hidden shelf holds no point, so presses there reach the world. Shown on a screen 1000 pixels
  // high, it covers the lowest 270.
  return menuShowing && screen.y * UnitsPerPixel() < kStripHeight;
}

Ref<QVShelfItem> QVShelfSetup::ItemAt(Vector2 screen) const {
  float x = Get<Camera>()->ScreenToWorld({screen.x, screen.y, 10}).x - m_Row->Position().x;
  // Picks the nearest slot: at interval 2, x 4.7 gives 2.35 and so slot 2. Beyond either end there
  // is none.
  int index = RoundToInt(x / xInterval);
  return index >= 0 && index < static_cast<int>(items.size()) ? items[static_cast<size_t>(index)]
                                                              : Ref<QVShelfItem>();
}
Ref<QVShelfItem> QVShelfSetup::SlotOf(const std::string& prefab) const {
  for (const Ref<QVShelfItem>& item : items)
    if (item->Offers(prefab)) return item;
  return {};
}

}  // namespace Drivlo
