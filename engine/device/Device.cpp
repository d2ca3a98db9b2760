/*
 * Answers questions about the device, from values set in TheDevice() where there are some and
 * otherwise from Linux or the graphics driver. Network, locale and disk look for a set value at
 * each call, while the facts are asked once and then kept in the same state, where settings can
 * overwrite them. Permission answers and the low-memory notice are not given on the spot: two
 * functions registered for the input phase deliver them.
 */
#include "engine/device/Device.h"

#include <GLES3/gl3.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>
#include <sys/statvfs.h>
#include <sys/sysinfo.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <stdexcept>
#include <utility>

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/device/DeviceState.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "engine/render/Display.h"
#include "engine/scene/Frame.h"

namespace engine {

DeviceState& TheDevice() {
  static DeviceState state;
  return state;
}

namespace {

// --- Network

enum Network InterfaceState() {
  ifaddrs* first = nullptr;
  if (getifaddrs(&first) != 0) return Network::kNone;
  Network best = Network::kNone;
  for (ifaddrs* at = first; at; at = at->ifa_next) {
    bool running =
        (at->ifa_flags & IFF_UP) && (at->ifa_flags & IFF_RUNNING) && !(at->ifa_flags & IFF_LOOPBACK);
    // getifaddrs also lists interfaces without an address, whose ifa_addr is null, so that is
    // tested before the family is read. Only an IPv4 address counts as a connection.
    if (!running || !at->ifa_addr || at->ifa_addr->sa_family != AF_INET) continue;
    bool carrier = std::strncmp(at->ifa_name, "ww", 2) == 0;
    // A local network wins whatever the order: with wwan0 before eth0 the answer goes from carrier
    // to local, and the other way round it stays local.
    if (best != Network::kLocal) best = carrier ? Network::kCarrier : Network::kLocal;
  }
  freeifaddrs(first);
  return best;
}

// --- Locale

// "de_DE.UTF-8" gives "de-DE". Chinese needs its script, which the system leaves to the country.
std::string FromSystemLocale(std::string name) {
  name = Replace(name.substr(0, name.find_first_of(".@")), "_", "-");
  if (name.empty() || name == "C" || name == "POSIX") return {};
  // The country stays behind the script: "zh_TW.UTF-8" has become "zh-TW" and now gives
  // "zh-Hant-TW".
  if (name == "zh-TW" || name == "zh-HK" || name == "zh-MO") return "zh-Hant" + name.substr(2);
  if (name.starts_with("zh")) return "zh-Hans" + name.substr(2);
  return name;
}

LocaleRecord SystemLocale() {
  LocaleRecord record;
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(variable);
    // The first variable that yields a name wins. "C" and "POSIX" yield none, so LC_ALL=C still
    // leaves the choice to the ones after it.
    if (record.identifier.empty() && value) record.identifier = FromSystemLocale(value);
  }
  if (record.identifier.empty()) record.identifier = "en-US";
  const char* languages = std::getenv("LANGUAGE");
  for (const std::string& language : Split(languages ? languages : "", ':'))
    if (std::string name = FromSystemLocale(language); !name.empty()) record.preferred.push_back(name);
  if (record.preferred.empty()) record.preferred.push_back(record.identifier);
  return record;
}

// --- Permissions

std::string PermissionKey(const std::string& permission) { return "engine.permission." + permission; }

void AnswerPermissions() {
  DeviceState& device = TheDevice();
  // The list is taken out first. A question asked from within an answer goes into the new, empty
  // list and waits for the next run, instead of changing the one being walked.
  for (DeviceState::Question& question : std::exchange(device.questions, {})) {
    // Stored before the answer is given, so that IsGranted and WasAsked are already right inside
    // the callback.
    Preferences::SetInt(PermissionKey(question.permission), device.grants);
    try {
      question.answer(device.grants);
    } catch (...) {
      // Caught for each question, so that one failing answer doesn't swallow those behind it.
      ReportException(question.answer.BoundObject());
    }
  }
}

void TellLowMemory() {
  // While nobody listens the flag stays up, and the notice comes once there is a handler.
  if (!TheDevice().lowMemory || Application::OnLowMemory().Empty()) return;
  TheDevice().lowMemory = false;
  Application::OnLowMemory()();
}

// --- Facts

std::string FirstLine(const std::string& path, const std::string& fallback) {
  std::string line;
  try {
    line = Trim(Files::Read(path).value_or(""));
  } catch (const std::exception&) {
    // Some of these files are for the administrator only.
  }
  line = line.substr(0, line.find('\n'));
  return line.empty() ? fallback : line;
}

// Random, made once for an installation. Where it can't be kept, it holds until the app ends.
std::string Identifier() {
  const std::string& root = Application::Where().root;
  if (root.empty()) return {};  // it isn't known yet where the app lives
  std::string path = root + "/device.id";
  std::string stored = FirstLine(path, "");
  if (!stored.empty()) return stored;
  // A UUID has 36 characters, 32 without its dashes; the first 16 are kept.
  stored = Replace(FirstLine("/proc/sys/kernel/random/uuid", "0"), "-", "").substr(0, 16);
  Files::TryToWrite(path, stored + "\n", FileAccess::kOwnerOnly);
  return stored;
}

void AskSystem(SystemFacts& facts) {
  facts.model = FirstLine("/sys/devices/virtual/dmi/id/product_name", "Computer");
  facts.manufacturer = FirstLine("/sys/devices/virtual/dmi/id/sys_vendor", "Unknown");
  facts.name = FirstLine("/proc/sys/kernel/hostname", "<unknown>");
  facts.system = "Linux " + FirstLine("/proc/sys/kernel/osrelease", "");
  facts.systemVersion = "13";
  struct sysinfo info {};
  // The product is taken before the shift: bytes, then megabytes. 8 GiB give 8192.
  if (sysinfo(&info) == 0) facts.memoryMegabytes = static_cast<int>(info.totalram * info.mem_unit >> 20);
  facts.cores = static_cast<int>(sysconf(_SC_NPROCESSORS_ONLN));
  // A stand-by value until AskGraphics can ask the driver. The graphics memory below is an
  // estimate, a quarter of the main memory: 2048 for 8192.
  facts.maxTextureSize = 4096;
  facts.graphicsMegabytes = facts.memoryMegabytes / 4;
}

void AskGraphics(SystemFacts& facts) {
  facts.graphicsName = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  facts.graphicsVersion = reinterpret_cast<const char*>(glGetString(GL_VERSION));
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &facts.maxTextureSize);
}

// --- Disk

struct statvfs DiskOf(bool external) {
  const Application::Folders& folders = Application::Where();
  const std::string& folder = external ? folders.external : folders.data;
  struct statvfs disk {};
  // Before SetFolders has run the folder names are empty, and the root of the file system is
  // measured.
  if (statvfs(folder.empty() ? "/" : folder.c_str(), &disk) != 0)
    throw std::runtime_error(std::strerror(errno));
  return disk;
}

void CheckDisk() {
  if (TheDevice().disk == DeviceState::Disk::kUnreadable)
    throw std::runtime_error("The disk gives no answer.");
}

// Initializing this constant is what registers both functions; its value is not read.
[[maybe_unused]] const bool registered =
    (Frame::Add(Phase::kInput, &AnswerPermissions), Frame::Add(Phase::kInput, &TellLowMemory), true);

}  // namespace

enum Network Device::Network() {
  if (TheDevice().network) return *TheDevice().network;
  // Asking the system takes a while; once a second is enough.
  static double askedAt = -1;
  static enum Network answer = Network::kNone;
  double now = Time::RealtimeSinceStartup();
  // The second test covers a clock that has started again: without it, an old askedAt in the
  // future would hold back new answers.
  if (askedAt < 0 || now < askedAt || now > askedAt + 1) {
    answer = InterfaceState();
    askedAt = now;
  }
  return answer;
}

LocaleRecord Device::Locale() { return TheDevice().locale ? *TheDevice().locale : SystemLocale(); }
void Device::SetLocale(LocaleRecord locale) { TheDevice().locale = std::move(locale); }

int64_t Device::FreeBytes(bool external) {
  CheckDisk();
  if (TheDevice().disk == DeviceState::Disk::kGiven) return TheDevice().freeBytes;
  struct statvfs disk = DiskOf(external);
  return static_cast<int64_t>(disk.f_bavail * disk.f_frsize);
}
int64_t Device::TotalBytes(bool external) {
  CheckDisk();
  // 0 means that no total was given, for instance when only the free bytes were set; the real disk
  // is asked then.
  if (TheDevice().totalBytes > 0) return TheDevice().totalBytes;
  struct statvfs disk = DiskOf(external);
  return static_cast<int64_t>(disk.f_blocks * disk.f_frsize);
}

const std::string& Device::OpeningLink() { return TheDevice().link; }
void Device::SetOpeningLink(const std::string& link) { TheDevice().link = link; }

bool Device::IsGranted(const std::string& permission) {
  return Preferences::GetInt(PermissionKey(permission)) == 1;
}
bool Device::WasAsked(const std::string& permission) { return Preferences::Has(PermissionKey(permission)); }
void Device::Ask(const std::string& permission, Delegate<void(bool)> answer) {
  TheDevice().questions.push_back({permission, std::move(answer)});
}

StartWay Device::StartWay() { return TheDevice().startWay; }
float Device::KeyboardHeight() { return TheDevice().keyboardHeight; }

// Fills in what is still lacking at each call. The system is asked before the reference is handed
// out, so a value that a setting writes through it isn't overwritten later. The identifier waits
// until the root folder is known, and the graphics until the display is open, since OpenGL can't
// answer without a context.
SystemFacts& Device::Facts() {
  DeviceState& device = TheDevice();
  if (!device.askedSystem) AskSystem(device.facts);
  device.askedSystem = true;
  if (device.facts.identifier.empty()) device.facts.identifier = Identifier();
  if (device.facts.graphicsName.empty() && Display::IsOpen()) AskGraphics(device.facts);
  return device.facts;
}

int64_t Device::FreeMemory() {
  // The label has 13 characters, and strtoll skips the spaces behind it. The kernel counts in
  // units of 1024 bytes: "2048 kB" gives 2097152.
  for (const std::string& line : Split(Files::Read("/proc/meminfo").value_or(""), '\n'))
    if (line.starts_with("MemAvailable:")) return std::strtoll(line.c_str() + 13, nullptr, 10) * 1024;
  return 0;
}

bool Device::LacksMemory() {
  constexpr std::string_view kStart = "some avg10=";  // percent of the last ten seconds
  constexpr double kLongWaits = 10;
  const std::string line = FirstLine("/proc/pressure/memory", "");  // not every system has it
  // From "some avg10=12.34 avg60=..." strtod reads 12.34 and stops at the space; that is over the
  // limit, so free memory is looked at too. Below 10 the answer is no, however little is free.
  if (!line.starts_with(kStart) || std::strtod(line.c_str() + kStart.size(), nullptr) < kLongWaits)
    return false;
  struct sysinfo info {};
  return sysinfo(&info) == 0 && FreeMemory() < static_cast<int64_t>(info.totalram * info.mem_unit / 10);
}

bool Device::SoundOn() { return TheDevice().sound; }
const std::vector<std::string>& Device::InstalledApps() { return TheDevice().installedApps; }
const std::string& Device::SoundFile() { return TheDevice().soundFile; }
void Device::Reset() { TheDevice() = {}; }

}  // namespace engine
