#pragma once
// Gives the menu and the title their parents' area.

namespace VornaletBundle {

class ParentsAreaSetup {
 public:
  static void AddStartup();
};

}  // namespace VornaletBundle
