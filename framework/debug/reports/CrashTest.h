#pragma once
// A page whose buttons make things go wrong, so that developers see what the log and the crash reports make
// of it. The app goes on.
#include <string>
#include <thread>
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace MirelDebug {

struct DevUIPage;

class CrashTest : public engine::Component {
 public:
  static void Create();                      // after the first scene
  static inline engine::Event<> WillAppear;  // the page is seen for the first time
  // A button of one's own. One of the same name is replaced.
  static void AddCrashTestItem(const std::string& name, engine::Action crashMethod);
  void OnStart() override;

 private:
  struct CrashTestItem {
    std::string Name;
    engine::Action CrashMethod;
  };
  static inline std::vector<CrashTestItem> s_CustomCrashes;
  void OnDrawPage(DevUIPage& page);
  void CrashInThread();
  bool m_Appeared = false;
  std::jthread m_Thread;
};

}  // namespace MirelDebug
