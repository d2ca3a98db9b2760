#pragma once
// Whose lines appear over the game, and how bad they must be. Each part of the app logs with an object that
// belongs to a group; what belongs to none follows the first one, "Ungrouped". The levels outlive the app.
#include <string>
#include <vector>

#include "framework/debug/console/ConsoleMessage.h"

namespace MirelDebug {

class ConsoleMessageGroup {
 public:
  ConsoleMessageGroup() = default;
  ConsoleMessageGroup(std::string name, int order) : m_Name(std::move(name)), m_Order(order) {}
  void Fields(engine::FieldVisitor& f) {
    f("m_Name", m_Name), f("m_ToastLevel", m_ToastLevel), f("m_Order", m_Order);
  }
  const std::string& Name() const { return m_Name; }
  ConsoleMessageLevel ToastLevel() const { return m_ToastLevel; }
  void SetToastLevel(ConsoleMessageLevel level) { m_ToastLevel = level; }
  int Order() const { return m_Order; }
  bool Admits(const ConsoleMessage& message) const { return m_ToastLevel >= message.Level(); }
  void AddContext(engine::Object& context) { m_Contexts.emplace_back(context.GetLife()); }
  bool IncludesContext(int32_t context);

 private:
  std::string m_Name;
  ConsoleMessageLevel m_ToastLevel = ConsoleMessageLevel::None;
  int32_t m_Order = 0;
  std::vector<engine::Watch> m_Contexts;
};

class ConsoleMessageGroups {
 public:
  static constexpr const char* kKey = "DevUI.ConsoleMessageGroups";
  void Load();  // what an earlier run stored; a text that can't be read counts as none
  static void EraseSaved();

  // One that exists keeps its order and its level.
  ConsoleMessageGroup& Add(const std::string& name, engine::Object* context, int order);
  void SetToastLevel(const std::string& name, ConsoleMessageLevel level);
  bool IsToastable(const ConsoleMessage& message);
  const std::vector<ConsoleMessageGroup>& All() const { return m_Groups; }  // in order

 private:
  struct Saved {
    std::vector<ConsoleMessageGroup> Groups;
    void Fields(engine::FieldVisitor& f) { f("Groups", Groups); }
  };
  ConsoleMessageGroup* Find(const std::string& name);
  void Insert(ConsoleMessageGroup group);
  void Save() const;
  std::vector<ConsoleMessageGroup> m_Groups;
};

}  // namespace MirelDebug
