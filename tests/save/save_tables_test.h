#pragma once

#include "tests/rule_test.h"

using SaveTablesTest = RuleTest;  // the former name, until no test uses it any more
