#pragma once
#include "battle/parties/Pivot.h"
