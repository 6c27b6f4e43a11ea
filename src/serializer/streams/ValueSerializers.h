#pragma once

namespace FastSerializer::ValueSerializers {

/// Gives curves, layer masks and rectangle offsets the records that other apps know.
void Register();

}  // namespace FastSerializer::ValueSerializers
