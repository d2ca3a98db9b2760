#pragma once
// The strip of toys at the bottom of the screen. Each slot shows a small model of what it hands out, and has
// only so many.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Drivlo/editor/WorldSaveContainer.h"

namespace Drivlo {

class QVDraggable;

struct QVShelfItemConfig {
  std::vector<std::string> m_PrefabName;  // variants, handed out in turn
  bool m_UseCustomScale = false;
  float m_CustomScale = 1;
  int m_AmountInShelf = 2;
  void Fields(engine::FieldVisitor& f) {
    f("m_PrefabName", m_PrefabName), f("m_UseCustomScale", m_UseCustomScale),
        f("m_CustomScale", m_CustomScale), f("m_AmountInShelf", m_AmountInShelf);
  }
};

class QVShelfItem final : public engine::Component {
 public:
  void Show(const QVShelfItemConfig& config);
  bool Offers(const std::string& prefab) const;
  // None when the slot is empty.
  engine::Ref<QVDraggable> GrabObjectFromShelf(const engine::Vector3& place);
  void RestoreItem();  // one came back
  // None when there is no such template.
  engine::Ref<QVDraggable> InstantiatePrefabFromConfig(const QVItemConfig& config);

 private:
  void MakeIcon(const engine::SceneObject& prefab);
  void SetIconImage();
  QVShelfItemConfig myConfig;
  int currentAmount = 0, curPrefabIndex = 0;
};

class QVShelfSetup final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;

  void SetShowing(bool showing) { menuShowing = showing; }
  bool IsShowing() const { return menuShowing; }
  bool Contains(engine::Vector2 screen) const;
  engine::Ref<QVShelfItem> ItemAt(engine::Vector2 screen) const;
  engine::Ref<QVShelfItem> SlotOf(const std::string& prefab) const;
  void Scroll(float pixels);
  void EndScroll() { isScrolling = false; }

 private:
  float UnitsPerPixel() const;
  void MoveRow(float way);
  std::vector<QVShelfItemConfig> itemConfigs;
  std::vector<engine::Ref<QVShelfItem>> items;
  engine::Ref<engine::SceneObject> m_Strip, m_Row;
  float xInterval = 4, myVelocity = 0;
  bool menuShowing = false, isScrolling = false;
};

}  // namespace Drivlo
