# Files are compiled in bundles of about seven, since reading the headers costs more than the code itself.

# split_folder(RESULT FILE...): groups the files of one folder, as texts with "|" between the files.
# A new group starts at each file whose name's hash is the least among its three neighbours on both sides, so an added
# file changes its own group and at most one other.
function(split_folder result)
    list(SORT ARGN)
    set(hashes)
    foreach(file ${ARGN})
        get_filename_component(name ${file} NAME)
        string(MD5 hash ${name})
        list(APPEND hashes ${hash})
    endforeach()
    list(LENGTH ARGN count)
    math(EXPR last "${count} - 1")
    math(EXPR last_start "${count} - 4")
    set(groups)
    set(group)
    foreach(i RANGE ${last})
        if(i GREATER 2 AND NOT i GREATER last_start)
            math(EXPR first "${i} - 3")
            list(SUBLIST hashes ${first} 7 neighbours)
            list(GET hashes ${i} own)
            list(SORT neighbours)
            list(GET neighbours 0 least)
            if(own STREQUAL least)
                list(JOIN group "|" text)
                list(APPEND groups "${text}")
                set(group)
            endif()
        endif()
        list(GET ARGN ${i} file)
        list(APPEND group ${file})
    endforeach()
    list(JOIN group "|" text)
    set(${result} ${groups} "${text}" PARENT_SCOPE)
endfunction()

# bundle(NAMES PREFIX FOLDER FILE...): splits the files below FOLDER folder by folder. NAMES lists the bundles;
# PREFIX_NAME holds the files of each, counted from FOLDER. The first of a folder is named like it, others also like
# their first file.
function(bundle names prefix folder)
    set(places)
    foreach(file ${ARGN})
        file(RELATIVE_PATH file ${folder} ${file})
        get_filename_component(place "${file}" DIRECTORY)
        if(place STREQUAL "")
            set(place root)
        endif()
        string(REPLACE / _ place ${place})
        list(APPEND places ${place})
        list(APPEND files_${place} ${file})
    endforeach()
    list(REMOVE_DUPLICATES places)
    set(found)
    foreach(place ${places})
        split_folder(groups ${files_${place}})
        set(name ${place})
        foreach(group ${groups})
            string(REPLACE "|" ";" group "${group}")
            if(name IN_LIST found)
                list(GET group 0 first)
                get_filename_component(first ${first} NAME_WE)
                set(name ${place}_${first})
            endif()
            list(APPEND found ${name})
            set(${prefix}_${name} ${group} PARENT_SCOPE)
        endforeach()
    endforeach()
    set(${names} ${found} PARENT_SCOPE)
endfunction()

# bundle_sources(RESULT TARGET FOLDER FILE...): writes a source file for each bundle and lists them. They name their
# files without the project's own place, so that copies of the project share what one has compiled. Names that two
# files of a folder have for themselves stop the build, whether these two share a bundle today or not; so do conditions
# that the compiler gets wrong.
function(bundle_sources result target folder)
    bundle(names files ${folder} ${ARGN})
    set(sources)
    foreach(name ${names})
        set(text "// Written by tools/bundles.cmake.\n")
        foreach(file ${files_${name}})
            string(APPEND text "#include \"${file}\"\n")
        endforeach()
        set(source ${CMAKE_BINARY_DIR}/bundles/${target}/${name}.cpp)
        file(CONFIGURE OUTPUT ${source} CONTENT "${text}" @ONLY)
        list(APPEND sources ${source})
    endforeach()
    set(checked ${CMAKE_BINARY_DIR}/bundles/${target}/names.checked)
    add_custom_command(
        OUTPUT ${checked}
        COMMAND /usr/bin/python3 ${CMAKE_SOURCE_DIR}/tools/conditions.py ${ARGN}
        COMMAND /usr/bin/python3 ${CMAKE_SOURCE_DIR}/tools/doubles.py ${checked} ${ARGN}
        DEPENDS ${ARGN} ${CMAKE_SOURCE_DIR}/tools/conditions.py ${CMAKE_SOURCE_DIR}/tools/doubles.py
        COMMENT "Comparing the names in ${folder}"
        VERBATIM)
    set(${result} ${sources} ${checked} PARENT_SCOPE)
endfunction()
