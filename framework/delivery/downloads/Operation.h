#pragma once
// A piece of work that runs on a component, can be waited for, and can be stopped.
#include <memory>

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace MirelContentDownloader {

class Operation : public engine::Waitable {
 public:
  ~Operation() override { Dispose(); }
  bool KeepWaiting() override { return !m_IsDone; }
  bool IsDone() const { return m_IsDone; }
  bool IsDisposed() const { return m_IsDisposed; }  // stopped before its end, or no longer needed
  virtual void Dispose() {
    m_IsDisposed = m_IsDone = true;
    m_Routine.Stop();
  }

 protected:
  // The routine ends with Complete().
  void Run(engine::Component& component, engine::Routine routine) {
    m_Routine = routine;
    component.StartRoutine(std::move(routine));
  }
  void Complete() { m_IsDone = true; }

 private:
  engine::Routine m_Routine;
  bool m_IsDone = false, m_IsDisposed = false;
};

}  // namespace MirelContentDownloader
