#include "game/save/models/attendance_data_model.h"

void AttendanceDataModel::Store(SaveFields& save) {}
