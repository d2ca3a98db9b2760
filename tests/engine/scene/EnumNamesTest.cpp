// What content and logs call the members of an enumeration.
#include <gtest/gtest.h>

#include "engine/core/Fields.h"

using namespace engine;

namespace {

// A leading k is dropped only before a capital, so kind and k3D keep theirs.
enum class Mood : int8_t { kNone = -2, kCalm = 0, Scared = 5, kind, k3D = 127 };
// Two names share one value, and only the first is listed.
enum Way : uint32_t { kLeft = 1, kRight = 1 << 9, kUp = 1u << 31, kAll = ~0u, kEverywhere = ~0u };
struct Box {
  enum class Side : uint8_t { kLid, Both = 128 };
};
enum class Relation { kSame, kOther };
std::span<const EnumName> EnumNames(Relation) {
  // Static, because the span that is returned only points at the array.
  static constexpr EnumName names[] = {{"=", 0}, {"!=", 1}};
  return names;
}

template <class E>
std::string All() {
  std::string all;
  for (const EnumName& member : NamesOf<E>())
    all += std::string(member.name) + " " + std::to_string(member.value) + ", ";
  return all;
}

}  // namespace

TEST(EnumNamesTest, AreWhatTheCodeCallsThem) {
  // The same value type has to hold both -2 and 4294967295, without wrapping either.
  EXPECT_EQ(All<Mood>(), "None -2, Calm 0, Scared 5, kind 6, k3D 127, ");
  EXPECT_EQ(All<Way>(), "All 4294967295, Left 1, Right 512, Up 2147483648, ");
  EXPECT_EQ(All<Box::Side>(), "Lid 0, Both 128, ");
  EXPECT_EQ(All<Relation>(), "= 0, != 1, ");
  // A value without a member gives its number.
  EXPECT_EQ(NameOf(Mood::kCalm) + NameOf(static_cast<Mood>(3)), "Calm3");
}
