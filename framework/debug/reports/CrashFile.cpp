#include "framework/debug/reports/CrashFile.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <memory>
#include <sstream>
#include <utility>

namespace MirelBacktrace {

static constexpr int kDeepest = 64;

struct Stack {
  std::array<void*, kDeepest> frames{};
  int depth = 0;
  void Take() { depth = backtrace(frames.data(), kDeepest); }
};

// The last throws of a thread: while one is handled, others may come and go.
struct Throw {
  const void* exception = nullptr;
  Stack stack;
};
static thread_local std::array<Throw, 8> throws;
static thread_local size_t throwCount = 0;

static void NoteThrow(const void* exception) {
  Throw& noted = throws[throwCount++ % throws.size()];
  noted.exception = exception;
  noted.stack.Take();
}

}  // namespace MirelBacktrace

// Every throw comes by here first: where an exception is caught, nobody knows any more where it began.
extern "C" void __cxa_throw(void* exception, std::type_info* type, void (*destroy)(void*)) {
  static const auto next = reinterpret_cast<decltype(&__cxa_throw)>(dlsym(RTLD_NEXT, "__cxa_throw"));
  MirelBacktrace::NoteThrow(exception);
  next(exception, type, destroy);
}

namespace MirelBacktrace {

// From "/home/anna/games/vornalet(+0x1a2b3c) [0x55d0c8a2b3c]".
static void AddWithoutFolders(Places& places, const std::string& line) {
  size_t end = line.rfind(')'), open = line.rfind('(');
  if (end == std::string::npos || open == std::string::npos || open > end) return;
  size_t slash = line.rfind('/', open);
  size_t name = slash == std::string::npos ? 0 : slash + 1;
  places.push_back(line.substr(name, end + 1 - name));
}

static Places PlacesOf(const Stack& stack) {
  std::unique_ptr<char*, decltype(&std::free)> lines(backtrace_symbols(stack.frames.data(), stack.depth),
                                                     &std::free);
  Places places;
  for (int i = 0; lines && i < stack.depth; ++i) AddWithoutFolders(places, lines.get()[i]);
  return places;
}

Places WhereWeAre() {
  Stack here;
  here.Take();
  return PlacesOf(here);
}

static const void* HandledException() {
  try {
    throw;
  } catch (const std::exception& exception) {
    return dynamic_cast<const void*>(&exception);  // the whole of it, as it was thrown
  } catch (...) {
    return nullptr;
  }
}

// It begins with the one who threw, not with us who took note.
static Places PlacesOf(const Throw& noted) {
  Places places = PlacesOf(noted.stack);
  const auto hook = std::ranges::find_if(
      places, [](const std::string& place) { return place.find("(__cxa_throw+") != std::string::npos; });
  if (hook != places.end()) places.erase(places.begin(), hook + 1);
  return places;
}

Places WhereItWasThrown() {
  const void* handled = HandledException();
  for (size_t i = 1; handled && i <= throws.size(); ++i) {
    const Throw& noted = throws[(throwCount - i) % throws.size()];
    if (noted.exception == handled) return PlacesOf(noted);
  }
  return WhereWeAre();
}

// --- The crash. Nothing may be allocated there any more: all is ready before.

static constexpr std::array kSignals{SIGSEGV, SIGABRT, SIGBUS, SIGFPE, SIGILL};
static std::array<struct sigaction, kSignals.size()> before;
// Never destroyed: a crash may come after everything else.
static std::string &file = *new std::string, &head = *new std::string;
static bool isWatching = false;

static void RestoreSignals() {
  for (size_t i = 0; i < kSignals.size(); ++i) sigaction(kSignals[i], &before[i], nullptr);
}

static void OnCrash(int signal, siginfo_t* reason, void*) {
  RestoreSignals();
  int out = open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (out >= 0) {
    const char* name = sigabbrev_np(signal);
    std::array<void*, kDeepest> frames;
    if (write(out, head.data(), head.size()) > 0 && write(out, name, std::strlen(name)) > 0 &&
        write(out, "\n", 1) > 0)
      backtrace_symbols_fd(frames.data(), backtrace(frames.data(), kDeepest), out);
    close(out);
  }
  // Once we are back, a fault happens again by itself, and whoever handled it before us sees what it was. A signal
  // that was sent doesn't.
  if (reason->si_code <= 0) raise(signal);
}

void CrashFile::Watch(const std::string& path, const std::string& version) {
  EndWatch();
  file = path;
  head = version + "\n";
  WhereWeAre();  // the first call loads a library
  // A stack that has overflown has no room for us.
  static std::array<char, 1 << 16> ownStack;
  stack_t stack{.ss_sp = ownStack.data(), .ss_flags = 0, .ss_size = ownStack.size()};
  sigaltstack(&stack, nullptr);
  struct sigaction action {};
  action.sa_sigaction = &OnCrash;
  action.sa_flags = SA_ONSTACK | SA_SIGINFO;
  for (size_t i = 0; i < kSignals.size(); ++i) sigaction(kSignals[i], &action, &before[i]);
  isWatching = true;
}

void CrashFile::EndWatch() {
  if (std::exchange(isWatching, false)) RestoreSignals();
}

CrashFile::Crash CrashFile::Read(const std::string& text) {
  Crash crash;
  std::istringstream lines(text);
  std::getline(lines, crash.version);
  std::getline(lines, crash.signal);
  for (std::string line; std::getline(lines, line);) AddWithoutFolders(crash.stack, line);
  return crash;
}

}  // namespace MirelBacktrace
