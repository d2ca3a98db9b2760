/*
 * Sorts the device into a cohort for each configured test the app knows, and answers requests for
 * a test's value by name. Init takes the known names and applies the cached configuration; Update
 * applies a new one, caches it and reports the cohorts. Each ABTest keeps its cohort and roll in
 * Preferences under its name, while its weights live in memory. A cohort is worked out from the
 * roll and the weights whenever a configuration is applied, so it can change with the weights
 * while the roll stays.
 */
#include "framework/parents/flows/requests/ABTestManager.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/device/Preferences.h"
#include "framework/base/values/JsonConvert.h"
#include "framework/parents/flows/services/StoreAnalytics.h"
#include "framework/parents/flows/services/StoreContext.h"

using namespace engine;
using MirelUtils::JsonConvert;

namespace MirelStore {

// --- One test

ABTest::ABTest(const std::string& name) {
  // The name goes first because the storage key is built from it. Only the cohort is reset here; a
  // roll from an earlier run stays, and Apply finds the device's place with it again.
  m_Configuration.Name = name;
  m_Configuration.IsEnabled = true;
  SetAssignedCohortId(CohortId::None);
}

static std::vector<int> Weights(const ABTestConfiguration& test) {
  return {test.A.weight, test.B.weight, test.C.weight, test.D.weight};
}

// A disabled test passes with any weights, so that the server can switch a test off. An enabled
// one needs at least one weight above 0 and none below.
bool ABTest::IsValid(const ABTestConfiguration& test) {
  std::vector<int> weights = Weights(test);
  bool isWeighed = std::none_of(weights.begin(), weights.end(), [](int weight) { return weight < 0; }) &&
                   std::any_of(weights.begin(), weights.end(), [](int weight) { return weight > 0; });
  return !test.Name.empty() && (!test.IsEnabled || isWeighed);
}

std::string ABTest::Key(const char* value) const { return Format("ABTestList/{0}/{1}", Name(), value); }

CohortId ABTest::AssignedCohortId() const {
  int stored = Preferences::GetInt(Key("Cohort"));
  // Only 1 to 4 stand for a cohort; other stored numbers read as None.
  return stored > 0 && stored < static_cast<int>(CohortId::NumCohorts) ? static_cast<CohortId>(stored)
                                                                       : CohortId::None;
}
void ABTest::SetAssignedCohortId(CohortId id) {
  Preferences::SetInt(Key("Cohort"), static_cast<int>(id));
  Preferences::Save();
}
float ABTest::Roll() const { return Preferences::GetFloat(Key("Roll"), -1); }
void ABTest::SetRoll(float roll) {
  Preferences::SetFloat(Key("Roll"), roll);
  Preferences::Save();
}
// Doesn't save by itself: both callers go on to SetAssignedCohortId, which does.
void ABTest::ClearStoredValues() {
  Preferences::Delete(Key("Cohort"));
  Preferences::Delete(Key("Roll"));
}

const ABTestCohort& ABTest::Cohort(int index) const {
  const ABTestCohort* cohorts[] = {&m_Configuration.A, &m_Configuration.B, &m_Configuration.C,
                                   &m_Configuration.D};
  return *cohorts[index];
}
const ABTestCohort& ABTest::AssignedCohort() const {
  // Ids start at 1 and indexes at 0: B is 2 and gives index 1. None would give -1 and is lifted to
  // 0, cohort A.
  return Cohort(std::max(0, static_cast<int>(AssignedCohortId()) - 1));
}
int ABTest::TotalWeight() const {
  // Summed in 64 bits, as four large weights can exceed an int; the result is capped at the
  // largest int.
  int64_t total = 0;
  for (int weight : Weights(m_Configuration)) total += weight;
  return static_cast<int>(std::min<int64_t>(total, std::numeric_limits<int>::max()));
}

void ABTest::Apply(const ABTestConfiguration& configuration) {
  if (configuration.Name != Name()) return;
  m_Configuration = configuration;
  AssignCohort();
}

void ABTest::AssignCohort() {
  if (!m_Configuration.IsEnabled) ClearStoredValues();
  int total = TotalWeight();
  if (!m_Configuration.IsEnabled || total < 1) return SetAssignedCohortId(CohortId::None);
  // A negative roll means that none is stored. Rolling only then keeps the device's place when the
  // weights change.
  if (Roll() < 0) SetRoll(static_cast<float>(Random::Range(0, std::numeric_limits<int>::max())) * 0x1p-31f);
  auto place = static_cast<int64_t>(Roll() * static_cast<float>(total));
  int64_t sum = 0;
  // The first cohort whose running sum exceeds the place wins. Weights 50, 30, 20, 0 and roll
  // 0.625 give place 62: 50 isn't enough, 80 is, so B. A weight of 0 adds nothing to the sum and
  // is never picked.
  for (int i = 0; i < 4; ++i) {
    sum += Cohort(i).weight;
    if (sum > place) return SetAssignedCohortId(static_cast<CohortId>(i + 1));
  }
}

void ABTest::SetCohortId(CohortId desiredId) {
  if (desiredId == CohortId::None) {
    ClearStoredValues();
    return SetAssignedCohortId(CohortId::None);
  }
  if (desiredId == CohortId::NumCohorts) return Log::Error("Attempt to set cohort id with an invalid value");
  int index = static_cast<int>(desiredId) - 1;
  // Aims at the middle of the cohort's share, away from rounding at its borders. For B in 50, 30,
  // 20, 0 that is 15 + 50 = 65, a roll of 0.65, which AssignCohort turns back into B. A disabled
  // test ends with None all the same.
  float before = static_cast<float>(Cohort(index).weight) * 0.5f;
  for (int i = 0; i < index; ++i) before += static_cast<float>(Cohort(i).weight);
  SetRoll(before / static_cast<float>(std::max(1, TotalWeight())));
  AssignCohort();
}

// --- All of them

static constexpr const char* kCache = "ABTestList/CachedConfig";

ABTestManager& ABTestManager::Instance() {
  static ABTestManager manager;
  return manager;
}

void ABTestManager::Init(const std::vector<std::string>& abTestNames) {
  // The names must be in place before the cache is applied, since Apply skips tests that aren't
  // among them. An unreadable cache is only logged, and Update works afterwards.
  m_ABTestNames = abTestNames;
  m_Initialized = true;
  std::string cached = Preferences::GetString(kCache);
  if (cached.empty()) return;
  try {
    Apply(JsonConvert::DeserializeObject<ABTestListConfiguration>(cached));
  } catch (const std::exception& error) {
    Log::Warning(std::string("The A/B tests that were kept can't be read: ") + error.what());
  }
}

void ABTestManager::Update(const ABTestListConfiguration& configuration) {
  if (!m_Initialized) return;
  // Applied first, so that the cache and the report hold the new state.
  Apply(configuration);
  SaveCache();
  TrackCohorts();
}

void ABTestManager::Apply(const ABTestListConfiguration& configuration) {
  for (const ABTestConfiguration& test : configuration.Tests) {
    bool isKnown = std::find(m_ABTestNames.begin(), m_ABTestNames.end(), test.Name) != m_ABTestNames.end();
    // An invalid entry leaves the test's earlier configuration in force. Tests missing from the
    // answer stay too, as nothing is removed here.
    if (!isKnown || !ABTest::IsValid(test)) continue;
    if (!Find(test.Name)) m_ABTests.emplace_back(test.Name);
    // Looked up again because adding to the vector may move its elements; a pointer from Find
    // holds only until the next addition.
    Find(test.Name)->Apply(test);
  }
}

void ABTestManager::SaveCache() const {
  ABTestListConfiguration all;
  for (const ABTest& test : m_ABTests) all.Tests.push_back(test.Configuration());
  Preferences::SetString(kCache, JsonConvert::SerializeObject(all));
  Preferences::Save();
}

void ABTestManager::TrackCohorts() const {
  StoreAnalytics::EventInfo info;
  for (const ABTest& test : m_ABTests)
    info.emplace_back("Test{" + test.Name() + "}", NameOf(test.AssignedCohortId()));
  // Known names without a configuration are reported as None, so they don't drop out of the event.
  for (const std::string& name : m_ABTestNames)
    if (!Find(name)) info.emplace_back("Test{" + name + "}", NameOf(CohortId::None));
  StoreAnalytics::TrackEvent("AB Test Cohorts", info);
}

const ABTest* ABTestManager::Find(const std::string& name) const {
  auto found = std::find_if(m_ABTests.begin(), m_ABTests.end(),
                            [&](const ABTest& test) { return test.Name() == name; });
  return found == m_ABTests.end() ? nullptr : &*found;
}
ABTest* ABTestManager::Find(const std::string& name) {
  return const_cast<ABTest*>(std::as_const(*this).Find(name));
}

// --- Values

std::string ABTestManager::Get(const std::string& abTestName, const std::string& fallback) const {
  const ABTest* test = Find(abTestName);
  if (!test) Log::Warning("Did not find A/B test " + abTestName, StoreContext::Store());
  return test ? test->AssignedCohort().value : fallback;
}

template <class T>
static T Number(const std::string& text, T fallback) {
  T value{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // The whole text has to be a number in range: "12px", or "3000000000" for an int, gives the
  // fallback. from_chars skips no leading spaces, hence the Trim in the callers.
  return error == std::errc() && end == text.data() + text.size() ? value : fallback;
}

bool ABTestManager::Get(const std::string& abTestName, bool fallback) const {
  std::string value = ToLower(Trim(Get(abTestName, std::string())));
  // "TRUE" and " true " both count; text that is neither word gives the fallback.
  return value == "true" || (value != "false" && fallback);
}
int ABTestManager::Get(const std::string& abTestName, int fallback) const {
  return Number(Trim(Get(abTestName, std::string())), fallback);
}
float ABTestManager::Get(const std::string& abTestName, float fallback) const {
  return Number(Trim(Get(abTestName, std::string())), fallback);
}

}  // namespace MirelStore
