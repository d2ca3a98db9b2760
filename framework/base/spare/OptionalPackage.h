#pragma once
// A symbol that the code is compiled with where a package is there, at least in some version.
#include <string>
#include <string_view>
#include <vector>

namespace MirelCore {

// "1.2" comes before "1.2.0".
using PackageVersion = std::vector<int>;
// Two to four numbers with dots between them. Throws std::invalid_argument.
PackageVersion ParsePackageVersion(std::string_view text);

struct OptionalPackageDependencyAttribute {
  OptionalPackageDependencyAttribute(std::string define, std::string dependentPackage,
                                     std::string_view dependentPackageVersion)
      : Define(std::move(define)),
        DependentPackage(std::move(dependentPackage)),
        DependentPackageVersion(ParsePackageVersion(dependentPackageVersion)) {}
  std::string Define, DependentPackage;
  PackageVersion DependentPackageVersion;
};

}  // namespace MirelCore
