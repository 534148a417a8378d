#pragma once

// "Cafe 2"; the first one has a name of its own.
inline std::string CafeNameOf(int cafeIndex) {
  if (cafeIndex == 0) return ScriptLocalization::UI::SpCafeId();
  return WithValue(ScriptLocalization::UI::CafeId(), cafeIndex);
}
