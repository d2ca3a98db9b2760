#pragma once
// What the members of an enumeration are called, in content and in logs. The compiler knows it:
//
//   enum class Mood { kCalm, kScared };
//   NameOf(Mood::kCalm);                                    // "Calm"
//   for (const EnumName& mood : NamesOf<Mood>()) ...        // {"Calm", 0}, {"Scared", 1}
//
// It is asked for the values from -2 to 127 and for single bits, which is enough for flags. A plain enum
// needs a type: enum Side : int { ... }. Where other words are used, a list beside the enumeration says all
// of them:
//
//   inline std::span<const engine::EnumName> EnumNames(Mood) {
//     static constexpr engine::EnumName names[] = {{"calm", 0}, {"afraid", 1}};
//     return names;
//   }
#include <array>
#include <cstdint>
#include <limits>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

namespace engine {

struct EnumName {
  const char* name;
  int64_t value;
};

namespace detail {

// "... [members = <(Mood)-2, (Mood)-1, Mood::kCalm, Mood::kScared, (Mood)2, ..., 0>]"
template <auto... members>
consteval const char* Spelled() {
  return __PRETTY_FUNCTION__;
}

// All is done while compiling, in 4 ms: once for all values, and with a built-in search for the commas.
template <class E>
class CompiledNames {
  static constexpr bool kHasType = requires { E{0}; };
  static_assert(kHasType, "a plain enum needs a type to have names: enum Side : int { ... }");
  static constexpr size_t kSmall = 130,
                          kTried = kSmall - 7 + std::numeric_limits<std::underlying_type_t<E>>::digits;
  static constexpr E Tried(size_t i) {
    return static_cast<E>(i < kSmall ? static_cast<int64_t>(i) - 2 : int64_t{1} << (i - kSmall + 7));
  }

  struct Found {
    std::string_view names[kTried];  // empty where there is no member
    size_t count = 0, letters = 0;
  };
  template <size_t... i>
  static consteval Found Find(std::index_sequence<i...>) {
    Found found;
    const char* end = __builtin_strchr(Spelled<Tried(i)..., 0>(), '<');
    for (std::string_view& name : found.names) {
      end = __builtin_strchr(end + 1, ',');
      const char* start = end;
      while (start[-1] != ':' && start[-1] != ')') --start;
      if (*start <= '9') continue;  // a number
      if (start[0] == 'k' && start[1] >= 'A' && start[1] <= 'Z') ++start;
      name = {start, end};
      ++found.count;
      found.letters += name.size() + 1;
    }
    if (std::string_view(end) != ", 0>]") throw "enumerations in class templates need a list";
    return found;
  }
  static constexpr Found kFound = Find(std::make_index_sequence<kTried>());
  static_assert(kFound.count > 0, "only declared here: include the header that defines the enumeration");

  // The names alone, so that the program doesn't carry all that the compiler said.
  static constexpr std::array<char, kFound.letters> kLetters = [] {
    std::array<char, kFound.letters> letters{};
    char* to = letters.data();
    for (std::string_view name : kFound.names) {
      for (char letter : name) *to++ = letter;
      if (!name.empty()) ++to;
    }
    return letters;
  }();

 public:
  static constexpr std::array<EnumName, kFound.count> kNames = [] {
    std::array<EnumName, kFound.count> names{};
    EnumName* to = names.data();
    const char* letters = kLetters.data();
    for (size_t i = 0; i < kTried; ++i) {
      if (kFound.names[i].empty()) continue;
      *to++ = {letters, static_cast<int64_t>(Tried(i))};
      letters += kFound.names[i].size() + 1;
    }
    return names;
  }();
};

}  // namespace detail

template <class E>
std::span<const EnumName> NamesOf() {
  if constexpr (requires { EnumNames(E{}); })
    return EnumNames(E{});
  else
    return detail::CompiledNames<E>::kNames;
}

// The number where the value has no name.
template <class E>
std::string NameOf(E value) {
  for (const EnumName& member : NamesOf<E>())
    if (member.value == static_cast<int64_t>(value)) return member.name;
  return std::to_string(static_cast<int64_t>(value));
}

}  // namespace engine
