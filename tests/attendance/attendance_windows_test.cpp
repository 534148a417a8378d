/*
 * Tells the window tests how to reach the attendance window, and with which fame; only a huge save
 * gets more, namely two consecutive days and one bought upgrade.
 */
#include "game/data/tables/product_id.h"
#include "game/save/models/attendance_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/fame_for.h"
#include "tests/ui/window_ways.h"

namespace {

const WindowWays AllWays({
    .Feature = "attendance",
    .Fame = FameFor(ContentType::Attendance),
    .Prepare =
        [](TestGame&, SaveSize size) {
          // Smaller saves stay as they began.
          if (size != SaveSize::Huge) return;
          Saved::Attendance()->SetConsecutiveAttendanceCountOfThisTerm(2);
          Saved::Shop()->AddPurchaseCount(ProductId::AttendanceUpgrade);
        },
    .Windows = {{WindowName::Attendance}},
});

}  // namespace
