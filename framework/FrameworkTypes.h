#pragma once
// The framework's classes that content may name.
void AddFrameworkTypes();
