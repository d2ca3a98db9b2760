#pragma once
// How the packed content writes objects. Only what was authored is stored; everything else keeps its default.
//
// An entry of objects is
//   texts    their number; each: its length, its bytes, a zero. Names are stored as their place in this list
//   assets   their number; each: its class. For a configuration asset the first is the asset itself
//   roots    their number; each: an object (see ObjectFlag), its components, its children
//   fields   for each asset, then for each component in the order above: a record
// "Thing" numbers count objects and components in that order: an object, its components, its children.
#include <cstdint>

namespace engine {

enum class ValueCode : uint8_t {
  kNone,
  kInteger,  // signed; flags and enumerations, too
  kFloat,
  kDouble,
  kText,     // its place in the texts
  kFloats2,  // vectors, rotations, colours, rectangles
  kFloats3,
  kFloats4,
  kFloats16,
  kColor32,
  kList,      // a count; the values, each with its code
  kEvenList,  // a count, one code, the values without codes
  kRecord,    // a count; each field: its name, its length in bytes, its code and value
  kThing,     // an object or component of the same tree
  kOwnAsset,  // an asset of this entry
  kAsset,     // an asset of any content file: its guid, and a class (or 0) when a component is meant
};

// So many floats in a row.
constexpr ValueCode FloatsCode(int floats) {
  return floats == 2   ? ValueCode::kFloats2
         : floats == 3 ? ValueCode::kFloats3
         : floats == 4 ? ValueCode::kFloats4
                       : ValueCode::kFloats16;
}

// An object: its name, its flags, what the flags announce, and the numbers of its components and children. A
// component: its class, twice, plus 1 when it is enabled.
enum ObjectFlag : uint8_t {
  kActive = 1,
  kHasLayer = 2,
  kHasTag = 4,
  kHasPosition = 8,
  kHasRotation = 16,
  kHasScale = 32,
};

}  // namespace engine
