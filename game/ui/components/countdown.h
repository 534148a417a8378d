#pragma once

// How a time left is written: its two largest units, its largest one, or digits.
ENUM(DurationUnit, Two, One, DHMS, HMS, MS)

// The time left until a moment by the server's clock, updated every second:
// <text text="{Countdown.Value}"><Countdown until="{Expiration}"/></text>.
class Countdown : public Component {
 public:
  DateTime Until;  // never: no text
  DurationUnit Unit{};
  Property<std::string> Value;
  void Enabled() override;
  void Changed() override;
  static std::string TextOf(int64_t seconds, DurationUnit unit);
};
