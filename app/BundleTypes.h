#pragma once
// The classes of the menu and the start-up scenes that content may name.
void AddBundleTypes();
