#pragma once

#include "tests/data/tables.h"
