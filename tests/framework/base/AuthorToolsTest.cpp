// What authors' tools are told.
#include <gtest/gtest.h>

#include "framework/base/spare/MenuTree.h"
#include "framework/base/spare/OptionalPackage.h"

using namespace MirelCore;

namespace {

TEST(AuthorToolsTest, MenusAreTrees) {
  Menu::Node root;
  Menu::Node::FindOrCreate(&root, "Tools/Assets/New")->HotKey = "%#n";
  // Each path is created if need be and then has to be found as the same node. "Tools//Assets" has
  // an empty name in the middle and is not the same as "Tools/Assets".
  for (const auto& [path, found] : {std::pair("Tools/Assets/New", "Tools/Assets/New %#n"),
                                    {"Tools/Assets", "Tools/Assets"},
                                    {"Tools//Assets", "Tools//Assets"},
                                    {"", ""}}) {
    Menu::Node* node = Menu::Node::FindOrCreate(&root, path);
    EXPECT_EQ(node->PathWithHotKey(), found);
    EXPECT_EQ(Menu::Node::Find(&root, path), node);
  }
  // Looking must not create anything, unlike FindOrCreate.
  EXPECT_EQ(Menu::Node::Find(&root, "Tools/Missing/New"), nullptr);
}

TEST(AuthorToolsTest, PackagesHaveVersions) {
  for (const auto& [text, version] :
       {std::pair("1.2", PackageVersion{1, 2}), {"2020.3.0.11", {2020, 3, 0, 11}}})
    EXPECT_EQ(ParsePackageVersion(text), version);
  // Too few or too many parts, an empty or negative part, letters after a number, and a number
  // beyond 32 bits.
  for (const char* text : {"", "1", "1.", "1.-2", "1.2b", "1.2.3.4.5", "1.99999999999"})
    EXPECT_THROW(ParsePackageVersion(text), std::invalid_argument) << text;
}

}  // namespace
