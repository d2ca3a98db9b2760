/*
 * Draws a developer page with one button for each kind of fault, to try out how errors are
 * reported. Create puts the component on a lasting object, OnStart registers the page, and
 * OnDrawPage runs the action of a pressed button. Other code can add buttons through the static
 * list, even before the page exists. Below the buttons stands the summary of the reporting client.
 */
#include "framework/debug/reports/CrashTest.h"

#include <dlfcn.h>

#include <algorithm>
#include <array>
#include <map>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/World.h"
#include "framework/debug/overlay/DevUI.h"
#include "framework/debug/reports/BacktraceClientFactory.h"

using namespace engine;

namespace MirelDebug {

void CrashTest::Create() {
  Ref<SceneObject> object = SceneObject::Create("CrashTest");
  World::KeepForever(*object);
  object->Add<CrashTest>();
}

void CrashTest::OnStart() {
  DevUI::AddPage("Crash Test", this, {this, &CrashTest::OnDrawPage}, {}, false, true);
}

// Without a name or an action nothing is added.
void CrashTest::AddCrashTestItem(const std::string& name, Action crashMethod) {
  if (name.empty() || !crashMethod) return;
  auto found = std::find_if(s_CustomCrashes.begin(), s_CustomCrashes.end(),
                            [&](const CrashTestItem& item) { return item.Name == name; });
  if (found == s_CustomCrashes.end())
    s_CustomCrashes.push_back({name, std::move(crashMethod)});
  else
    found->CrashMethod = std::move(crashMethod);
}

// --- What goes wrong. Where the processor would end the app, the fault is thrown instead.

namespace {

// A type of its own makes the fault recognisable: a report carries the class name of the
// exception, not its message.
class ApplicationException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};
class DivideByZeroException : public std::runtime_error {
 public:
  DivideByZeroException() : std::runtime_error("Attempted to divide by zero.") {}
};

void ThrowApplicationException() { throw ApplicationException("An application exception for trying."); }
void ReadNullReference() { Log::Info(Ref<SceneObject>()->Name()); }

void DivideFloatByZero() {
  // volatile keeps the compiler from working out the division beforehand. By IEEE rules 1 / 0
  // gives infinity and no fault, so the exception is thrown separately.
  volatile float zero = 0;
  Log::Info(Format("{0}", 1.0f / zero));
  throw DivideByZeroException();
}

void DivideIntegerByZero() {
  volatile int zero = 0;
  // Checked before the division, since dividing an integer by zero can end the process with
  // SIGFPE, which no catch would stop.
  if (zero == 0) throw DivideByZeroException();
  Log::Info(Format("{0}", 1 / zero));
}

void AddDuplicateKey() {
  std::map<std::string, std::string> dictionary{{"key1", "value1"}};
  // emplace doesn't throw for a key that exists. It leaves the map alone and returns false, which
  // is turned into an exception here.
  if (!dictionary.emplace("key1", "value1").second)
    throw std::invalid_argument("An item with the same key has already been added. Key: key1");
}

void ReadOutOfRange() {
  std::array<std::string, 3> texts;
  // at checks the index and throws std::out_of_range for 10 of 3, where [] would read past the end
  // unnoticed.
  Log::Info(texts.at(10));
}

// What isn't there is asked of the system.
void CallMissingFunction() {
  if (!dlsym(RTLD_DEFAULT, "invalidMethod")) throw std::runtime_error(dlerror());
}

void DoNothing() {}

}  // namespace

void CrashTest::CrashInThread() {
  // Assigning to a jthread that still runs joins it first, so a second press waits for the first
  // thread.
  m_Thread = std::jthread([] {
    try {
      ReadNullReference();
    } catch (...) {
      // An exception that left the thread's function would end the app through std::terminate. It
      // is also handled here because throws are noted per thread, and another thread couldn't find
      // where it began.
      ReportException(nullptr);
    }
  });
}

void CrashTest::OnDrawPage(DevUIPage&) {
  // Comes before the buttons: the factory's listener turns sampling off, so that the first fault
  // tried out isn't lost to a draw.
  if (!std::exchange(m_Appeared, true)) WillAppear();
  const std::pair<const char*, Action> crashes[] = {
      {"Application Exception", &ThrowApplicationException},
      {"Null Reference", &ReadNullReference},
      {"Float Divide By Zero", &DivideFloatByZero},
      {"Integer Divide By Zero", &DivideIntegerByZero},
      {"Stack Overflow", &DoNothing},
      {"Duplicates in Dictionary", &AddDuplicateKey},
      {"Out of Range in Array", &ReadOutOfRange},
      {"Null Reference in Thread", {this, &CrashTest::CrashInThread}},
      {"Native Crash", &CallMissingFunction}};
  const GuiSize size{.width = 300};
  // An action that throws leaves this method at once, and the rest of the page isn't drawn in that
  // pass.
  for (const auto& [name, crash] : crashes)
    if (Gui::Button(name, size)) crash();
  // Goes through a copy, as an action may call AddCrashTestItem and so move the list it was called
  // from.
  for (const CrashTestItem& item : std::vector(s_CustomCrashes))
    if (Gui::Button(item.Name, size)) item.CrashMethod();
  // Empty while there is no client, and with the silent one. Then no label is drawn.
  const std::string arrived = MirelBacktrace::BacktraceClientFactory::Instance().Summary();
  if (!arrived.empty()) Gui::Label(arrived, size);
}

}  // namespace MirelDebug
