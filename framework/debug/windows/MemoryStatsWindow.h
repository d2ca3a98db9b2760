#pragma once
// How much memory the app takes, and what happens when more is asked for.
#include <memory>
#include <string>
#include <vector>

#include "engine/render/Texture.h"
#include "framework/debug/windows/DebugWindow.h"

namespace MirelDebug {

class MemoryStatsWindow : public DebugWindow {
 public:
  void OnStart() override { Register("Memory Stats", {0, 0, 300, 200}); }

 protected:
  std::string Caption() const override { return "Memory"; }
  void DrawContent() override;

 private:
  engine::Routine UnloadUnusedAssets();
  void DrawTestMemory();
  std::shared_ptr<engine::Waitable> m_UnloadingOp;
  std::vector<engine::Ref<engine::Texture>> m_MemoryTestBuffer;
};

// For scenes that name them: they do nothing here.
class LowDiskSpaceWindow : public engine::Component {};
class MirelRuntimeInspectorDevUI : public engine::Component {};

}  // namespace MirelDebug
