#pragma once

namespace FastSerializer::ValueSerializers {

/// Gives curves and layer masks the records that other apps know.
void Register();

}  // namespace FastSerializer::ValueSerializers
