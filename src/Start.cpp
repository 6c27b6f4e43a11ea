#include "Start.h"

#include "app/texts/Localization.h"
#include "serializer/streams/SerializationMappings.h"

// Learns beside everything else how things are saved.
void Start::BeforeWorld() { FastSerializer::SerializationMappings::AutoInitialize(); }

void Start::AfterFirstScene() { Framework::UI::LocalizationManager::Initialize(); }
