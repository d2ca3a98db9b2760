/*
 * Keeps the handles of started routines under their key, and the key's presence in the dictionary
 * is what counts as running. StartCoroutine wraps the work in a routine that removes the key at
 * the end; stopping removes it early. Waiters watch only the key, so both ways release them.
 */
#include "framework/base/objects/CoroutineHelper.h"

#include <algorithm>
#include <utility>

using namespace engine;

namespace MirelUtils {

// The key may be stopped by the routine's own first step; the routine is then on its own.
Routine CoroutineHelper::Run(const std::string& key, Routine routine) {
  // The key must exist before the routine starts, so that its first step already sees itself as
  // running.
  m_Dictionary[key];
  Routine handle = m_Behaviour->StartRoutine(std::move(routine));
  auto entry = m_Dictionary.find(key);
  if (entry == m_Dictionary.end()) return {};
  entry->second.push_back(handle);
  return handle;
}

// The key is taken by value because the routine outlives the call that passed it.
Routine CoroutineHelper::RunThenRemoveKey(std::string key, Routine routine) {
  co_await Run(key, routine);
  m_Dictionary.erase(key);
}

Routine CoroutineHelper::RunAll(std::string key, std::vector<Routine> routines) {
  for (Routine& routine : routines) routine = Run(key, routine);
  // Run gives an empty handle when the key went during the start; that counts as ended here.
  co_await While([&routines] {
    return std::any_of(routines.begin(), routines.end(), [](const Routine& r) { return r && !r.Done(); });
  });
}

Routine CoroutineHelper::WaitForKey(std::string key) {
  co_await While([&] { return IsRunningCoroutine(key); });
}

Routine CoroutineHelper::StartCoroutine(const std::string& key, Routine routine) {
  if (!IsRunningCoroutine(key)) Run(key, RunThenRemoveKey(key, std::move(routine)));
  return WaitForCoroutine(key);
}

Routine CoroutineHelper::StartCoroutine(const std::string& key, std::vector<Routine> routines) {
  if (!IsRunningCoroutine(key)) Run(key, RunThenRemoveKey(key, RunAll(key, std::move(routines))));
  return WaitForCoroutine(key);
}

// The waiter is not entered under the key, so stopping the key lets it finish by its own check
// instead of cutting it off.
Routine CoroutineHelper::WaitForCoroutine(const std::string& key) {
  return IsRunningCoroutine(key) ? m_Behaviour->StartRoutine(WaitForKey(key)) : Routine();
}

void CoroutineHelper::StopCoroutine(const std::string& key) {
  auto entry = m_Dictionary.find(key);
  if (entry == m_Dictionary.end()) return;
  // The handles move out and the key goes first, so nothing done while the routines stop can
  // disturb this loop.
  std::vector<Routine> routines = std::move(entry->second);
  m_Dictionary.erase(entry);
  for (Routine& routine : routines) routine.Stop();
}

void CoroutineHelper::StopAllCoroutines() {
  while (!m_Dictionary.empty()) StopCoroutine(std::string(m_Dictionary.begin()->first));
}

void CoroutineHelper::StopAllCoroutinesExcept(const std::string& kept) {
  // Stopping erases entries, which would break a loop running over the dictionary itself.
  std::vector<std::string> keys;
  for (const auto& [key, routines] : m_Dictionary)
    if (key != kept) keys.push_back(key);
  for (const std::string& key : keys) StopCoroutine(key);
}

}  // namespace MirelUtils
