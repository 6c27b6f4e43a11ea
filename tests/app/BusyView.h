#pragma once

#include "app/ui/WorkingBehaviour.h"

class BusyView : public Framework::UI::WorkingBehaviour {};
